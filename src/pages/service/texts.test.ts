// @vitest-environment happy-dom
import { expect, it } from 'vitest'
import { joinedPeople } from './people'
import { entriesIn, shortened } from './texts'

it('shortens a text only where more follows, and never within an emoji', () => {
  const texts = { 一二三四: '一二三四', '一二三四 ': '一二三四', '一二三😀五': '一二三😀...', undefined: '' }
  for (const [text, short] of Object.entries(texts)) expect(shortened(text, 4), text).toBe(short)
  expect(['12345', '123456'].map((text) => shortened(text, 3, 5))).toEqual(['12345', '123...'])
})

it('takes the word for a missing value for nobody in a list of ids', () => {
  expect(['3,undefined,5', 'undefined', null].map(entriesIn)).toEqual([['3', '5'], [], []])
  expect(joinedPeople('3,undefined,5', '林小雨,,高翔')).toMatchObject([
    { id: '3', name: '林小雨' },
    { id: '5', name: '高翔' },
  ])
})
