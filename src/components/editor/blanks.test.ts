// @vitest-environment happy-dom
import { expect, test } from 'vitest'
import { keepBlanks } from './blanks'

test.each([
  ['<p> 一  二    三 四 </p>', '<p>_一 _二 _ _三 四 </p>'],
  ['<p>一 <b> 二</b><br> 三</p><h1> 四</h1>', '<p>一 <b>_二</b><br>_三</p><h1>_四</h1>'],
  ['<p><a title="一>  二">三</a></p><pre>  四</pre>', '<p><a title="一>  二">三</a></p><pre>  四</pre>'],
  ['<table><tbody>  <tr><td>  一</td></tr></tbody></table>', '<table><tbody>  <tr><td>  一</td></tr></tbody></table>'],
])('%s', (html, kept) => {
  const once = keepBlanks(html)
  expect(once.replace(/&nbsp;|\u00a0/g, '_')).toBe(kept)
  expect(keepBlanks(once)).toBe(once)
})
