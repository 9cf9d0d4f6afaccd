// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from 'vitest'
import { Refusal } from '@/pages/service/request'
import type { StockFormState } from '../types'
import { useBooking } from './booking'

const server = vi.hoisted(() => ({
  /** Quantities of the documents, by their ids. */
  booked: [] as string[],
  fate: 'heard' as 'heard' | 'unheard' | 'lost',
  online: true,
}))
vi.mock('../api', () => ({
  documents: async () => {
    if (!server.online) throw new Refusal('网络错误')
    return { rows: server.booked.map((_, id) => ({ id })) }
  },
  document: async (id: number) => ({ lines: [{ pnumber: server.booked[id], projectName: '托盘' }] }),
  book: async (_: number, form: StockFormState) => {
    if (server.fate !== 'lost') server.booked.push(form.rukucommoditynum)
    if (server.fate === 'heard') return
    server.online = false
    throw new Refusal('网络错误')
  },
}))

const form = (rukucommoditynum: string) => ({ rukucommoditynum, rukucommodityname: '托盘' }) as StockFormState

beforeEach(() => Object.assign(server, { booked: ['10'], fate: 'heard', online: true }))

test.each([
  // The same goods came in before: that document is not taken for this one.
  ['lost', '10', undefined, ['10', '10']],
  ['unheard', '10', undefined, ['10', '10']],
  ['lost', '12', undefined, ['10', '12']],
  ['unheard', '12', '上次提交的单据已保存，请先到列表核对', ['10', '10']],
] as const)('a document that was %s, then sent with %s pieces', async (fate, quantity, refusal, booked) => {
  const book = useBooking(0)
  server.fate = fate
  await expect(book(form('10'))).rejects.toThrow('网络错误')
  Object.assign(server, { fate: 'heard', online: true })
  const again = book(form(quantity))
  await (refusal ? expect(again).rejects.toThrow(refusal) : again)
  expect(server.booked).toEqual(booked)
})
