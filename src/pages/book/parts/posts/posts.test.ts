// @vitest-environment happy-dom
import { expect, test } from 'vitest'
import { webAddressIn } from './posts'

// The character class takes no Chinese letters or punctuation, so these end an address; a bare
// scheme is no match.
test.each([
  ['资料在 https://a.cn/x?y=1&z=%20#top.', 'https://a.cn/x?y=1&z=%20#top'],
  ['看http://a.cn/1，再看http://b.cn', 'http://a.cn/1'],
  ['见 https://a.cn/路径', 'https://a.cn/'],
  ['www.a.cn 或 ftp://a.cn', undefined],
  ['http://', undefined],
])('the address in "%s"', (text, address) => {
  expect(webAddressIn(text)).toBe(address)
})
