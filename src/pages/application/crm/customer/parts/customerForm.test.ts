// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import { withOthersChanges } from '@/pages/service/changes'
import { getUrl } from '@/pages/service/endpoints'
import { modelStore } from '../api'
import type { CustomerFormField } from '../types'
import { inPlace, valueText } from './customerForm'

/**
 * Every option shares one name that itself holds a comma, so a type 4 field whose count contains
 * 甲,乙 matches all its options.
 */
const field = (type: number, count: string, ...ids: number[]): CustomerFormField => ({
  id: 1,
  num: 6,
  name: '',
  required: undefined,
  type,
  count,
  contList: ids.map((id) => ({ id, name: '甲,乙' })),
})

it('sends each value at its place, whatever is empty or holds a comma', () => {
  const all = [
    field(1, 'A,B'),
    field(2, '12'),
    field(3, ''),
    field(4, '甲,乙', 7),
    field(5, '…', 3, 9),
    field(5, ''),
    field(4, '甲,乙,甲,乙', 3, 9),
  ]
  // The typed comma goes out full-width, so it can't part a value. Empty fields still leave an
  // empty piece, which holds the later ones in place. Type 5 ignores the count; the last field,
  // type 4 with two matching options, gets brackets too.
  expect(valueText('a.png', all)).toBe('a.png,A，B,12,,7,[3|9],,[3|9]')
  expect(valueText('a.png', [])).toBe('a.png')
})

it('sends the one option that was chosen last, though a colleague has chosen another one', () => {
  const level = (id: number, name: string) => ({ ...field(4, name), contList: [{ id, name }] })
  const form = (chosen: CustomerFormField) => ({ modelList: [chosen] })
  const both = withOthersChanges(form(level(3, '访客')), form(level(1, '成交客户')), form(level(2, '流失客户')))
  // Of a type 4 field only options whose name occurs in count are sent, so 访客 gives 3 even where
  // contList holds others.
  expect(valueText('a.png', both.modelList)).toBe('a.png,3')
})

it('finds the place of each value, whatever was done to the model since the form was opened', () => {
  const named = (id: number, count: string) => ({ ...field(1, count), id })
  const typed = [named(1, '许文清'), named(2, '139'), named(3, '同学')]
  const now = [named(1, ''), named(3, '展会'), named(4, '苏州')]
  // Field 2 has left the model and drops out, 3 keeps the typed 同学 over 展会, and 4, which nobody
  // typed, keeps 苏州.
  expect(valueText('a.png', inPlace(typed, now))).toBe('a.png,许文清,同学,苏州')
})

it('reads the name of an option that was left empty as an empty text, as the pages of options take it', async () => {
  const answers = {
    selectCustomerModelList: [{ id: 4, NAME: '展会' }],
    selectCustomerModelDetial: { customerList: [{ id: 8, num: 6, name: '到访日', type: 4, flag: 1 }] },
    selectCustomerFiledContentForId: [{ id: 1, name: '' }],
  }
  vi.stubGlobal('fetch', async (address: string) => {
    // Picks the answer by how the address begins; a request to another endpoint finds none, and
    // the destructuring throws.
    const [, result] = Object.entries(answers).find(([name]) => address.startsWith(getUrl(name)!))!
    return Response.json({ ret: 0, result })
  })
  expect((await modelStore.read('4'))?.kehuxinxiList[0]?.chooseList).toEqual([{ id: 1, name: '' }])
  vi.unstubAllGlobals()
})
