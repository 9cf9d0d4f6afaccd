/*
 * Asks the department and address book endpoints about company 100001 and compares just the names
 * in their answers.
 */
import { expect, it } from 'vitest'
import { ask, people } from '../core/index.ts'
import './colleagues.ts'

const comid = 100001
/**
 * Departments carry `simplename` and people `name`; one helper reads both.
 */
const names = (list: { name?: string; simplename?: string }[]) => list.map((entry) => entry.name ?? entry.simplename)

it('walks the departments down and up again', async () => {
  const { list } = (await ask('getCompanyForpId', { comid, pid: 2 })).result
  expect(names(list)).toEqual(['华东销售组', '华南销售组'])
  const level = async (deptid: number | '', flag: number) =>
    names((await ask('deptPartChile', { comid, deptid, flag })).result.selectParentId)
  expect(await level(2, 1)).toEqual(['华东销售组', '华南销售组'])
  // Flag 0 gives the level of department 6 itself, which is the same list as the children of 2.
  expect(await level(6, 0)).toEqual(['华东销售组', '华南销售组'])
  // Department 2 stands at the top, so its own level is what lies below no department.
  expect(await level(2, 0)).toEqual(await level('', 1))
  const sales = (await ask('systemDeptList', { comid })).find((node: { id: number }) => node.id === 2)
  expect(names(sales.parten)).toEqual(['华东销售组', '华南销售组'])
})

it('lists whom nobody has placed yet above all departments, and searches by name', async () => {
  const { id, deptId } = people.find({ name: '许若谷' })!
  // Department 0 counts as unplaced; the old one is put back before the name search.
  people.patch(id, { deptId: 0 })
  expect(names((await ask('getmailListUser', { comid, deptid: '' })).result.list)).toEqual(['许若谷'])
  expect(names((await ask('getCompanyForpId', { comid, flag: 1 })).result.userLisr)).toEqual(['许若谷'])
  people.patch(id, { deptId })
  expect(names((await ask('getUserInfo', { comId: comid, name: '小雨' })).result.data)).toEqual(['林小雨'])
})
