import { expect, it } from 'vitest'
import { otherwise, readsMissing } from './answers.ts'
import { Gone, ok, Refused } from './calls.ts'

it('says the same as other servers would, but for fields whose form says something', () => {
  const row = {
    id: 7,
    name: '',
    userIds: '',
    remark: [],
    describestr: '',
    timeLone: 0,
    items: [],
    person: { count: 3 },
  }
  expect(otherwise(['taskForMyList'], ok({ list: [row], rows: [] }))).toEqual({
    ret: '0',
    result: {
      list: [
        {
          id: '7',
          name: null,
          userIds: 'undefined',
          remark: null,
          describestr: '',
          timeLone: 0,
          items: [],
          person: { count: '3' },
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
