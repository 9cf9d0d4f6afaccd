import { expect, it } from 'vitest'
import type { CustomerFormField, CustomerFormState } from '../types'
import { changedForm, valueText } from './customerForm'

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
  const all = [field(1, 'A,B'), field(2, '12'), field(3, ''), field(4, '甲,乙', 7), field(5, '…', 3, 9), field(5, '')]
  expect(valueText('a.png', all)).toBe('a.png,A，B,12,,7,[3|9],')
  expect(valueText('a.png', [])).toBe('a.png')
})

it('changes only what was changed in the form, whatever others did to the customer and its model meanwhile', () => {
  const named = (id: number, count: string) => ({ ...field(1, count), id })
  const loaded: Partial<CustomerFormState> = {
    modelList: [named(1, '许文清'), named(2, '139'), named(3, '展会')],
    imgUrl: 'a.png',
    companyList: [],
  }
  const form = { ...loaded, modelList: [named(1, '许文清'), named(2, '139'), named(3, '同学')] } as CustomerFormState
  const now = { modelList: [named(1, '许文清'), named(3, '展会'), named(4, '苏州'), named(2, '137')], imgUrl: 'b.png' }
  const { modelList, imgUrl } = changedForm(form, loaded, now)
  expect(valueText(imgUrl, modelList)).toBe('b.png,许文清,同学,苏州,137')
})
