import { expect, it } from 'vitest'
import { otherwise, readsMissing } from './answers.ts'
import { Gone, ok, Refused } from './calls.ts'

it('says the same as other servers would, but for fields whose form says something', () => {
  const nothing = { name: '', remark: [], note: undefined, place: { addr: '' }, price: '', taxMoney: '' }
  const times = { hired: '2026-03-01', days: '2026-03-01,2026-3-2', begin: '2026-03-01 09:30', hour: '08:30' }
  const formed = { describestr: '', timeLone: 0, items: [], projectBudgetAll: 0 }
  const spared = { avatar: 'a.png,b.png', warning: '轨迹完整' }
  const row = { id: 7, count: 3, money: '12.50', ...nothing, ...times, ...spared, ...formed }
  expect(otherwise(['taskForMyList'], ok({ list: [row], rows: [] }))).toEqual({
    ret: 0,
    result: {
      list: [
        {
          id: '7',
          count: 3,
          money: 12.5,
          name: null,
          remark: 'undefined',
          note: null,
          place: '',
          price: 0,
          taxMoney: '0.00',
          hired: '2026-03-01 00:00:00',
          days: '2026-03-01 00:00:00,2026-3-2 00:00:00',
          begin: '2026-03-01 09:30:00',
          hour: '08:30',
          avatar: '',
          warning: '',
          ...formed,
          spareField: '0',
        },
      ],
      rows: null,
    },
  })
})

it('answers anything where nobody reads the answer, and `ret` where it is read', () => {
  expect(['supplierSave', 'supplierDel', 'saveStock'].map((name) => otherwise([name], ok()))).toEqual([
    true,
    { msg: 'success' },
    true,
  ])
  expect(otherwise(['addTask'], ok())).toEqual({ ret: '0', msg: 'success' })
})

it('leaves a deleted record out for its readers, and refuses who wants to change it', () => {
  const error = new Gone('该任务已删除')
  expect([readsMissing(['taskDetial'], error), readsMissing(['updateTask'], error)]).toEqual([true, false])
  expect(readsMissing(['taskDetial'], new Refused('您不能查看该任务'))).toBe(false)
})
