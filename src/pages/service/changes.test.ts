import { expect, it } from 'vitest'
import { withOthersChanges } from './changes'

it('keeps what others changed while the form was open, line by line in a list', () => {
  const line = (id: number | string, price = '') => ({ id, price })
  const loaded = { name: '样板间', remark: '', lines: [line(1), line(2), line(3), line(4)] }
  const form = { name: '样板间', remark: '急', lines: [line(1, '30万'), line(3), line(4), line(5)] }
  const now = { name: '样板间二期', remark: '缓', lines: [line(1), line(2), line(3, '8万'), line('6')] }
  expect(withOthersChanges(form, loaded, now)).toEqual({
    name: '样板间二期',
    remark: '急',
    lines: [line(1, '30万'), line(3, '8万'), line('6'), line(5)],
  })
  expect(withOthersChanges(form, loaded, loaded)).toEqual(form)
})
