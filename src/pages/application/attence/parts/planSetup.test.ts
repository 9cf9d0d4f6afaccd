import { expect, it } from 'vitest'
import { replaceMembers } from './planSetup'

it('replaces the exempt members of one department and keeps those of the others', () => {
  const [one, two, other] = ['甲', '乙', '丙'].map((name, id) => ({ id, name, checked: true }))
  const after = replaceMembers([one!, two!, other!], [one!, { id: '1', name: '乙' }], ['1'])
  expect(after.map(({ name, checked }) => `${name}${checked}`)).toEqual(['丙true', '乙true'])
})
