// @vitest-environment happy-dom
import { expect, test } from 'vitest'
import { areaRight, handMenuEntryOn } from './areaRights'

test("the pages of an area hand its menu entry on, and never another area's", () => {
  const area = 'pages/application/taxes'
  areaRight(`${area}/taxes_home`, 'CDBH00024001', '')
  const home = { path: `${area}/taxes_home`, values: { id: '1901' } }
  const detail = { path: `${area}/taxes_detail`, values: { id: '3', buttonid: '1901' } }
  expect(handMenuEntryOn(home, detail.path)).toEqual({ buttonid: '1901' })
  expect(handMenuEntryOn(detail, `${area}/taxes_addnew`)).toEqual({ buttonid: '1901' })
  expect(handMenuEntryOn(detail, home.path)).toEqual({ id: '1901' })
  expect(handMenuEntryOn(detail, 'pages/application/post/post_home')).toEqual({})
})
