/*
 * Checks positions through their endpoints, from creation to removal. The first test covers the
 * tree: headings, refused changes, and what becomes of the positions below a removed one. The
 * second covers the two item lists, which must both be empty before a position can go. Each test
 * adds positions under names of its own and finds them again by name.
 */
import { expect, it } from 'vitest'
import { joinItems } from '../../src/pages/application/post/parts/items.ts'
import { ask } from '../core/index.ts'
import './positions.ts'

const [admin, staff, comid] = [1, 3, 100001]
const texts = { responseDescribe: '负责报关', postDescribe: '熟悉海关流程', responsibileNum: '', userId: admin }
interface Line {
  id: number
  responseName: string
  pid: number
  flag: number
}
const list = async (): Promise<Line[]> => (await ask('resposibileList', { comid })).result.responsibleList
const named = async (name: string) => (await list()).find(({ responseName }) => responseName === name)!

async function add(responseName: string, pid: number | string = ''): Promise<Line> {
  // The answer carries no id, so the new position is read back from the list by its name.
  expect(await ask('saveRespon', { ...texts, responseName, pid })).toMatchObject({ ret: 0 })
  return named(responseName)
}

it('lists positions below headings, and moves those up whose position goes', async () => {
  const manager = await add('关务经理')
  const clerk = await add('报关员', manager.id)
  const after = await list()
  expect(after[after.findIndex(({ id }) => id === clerk.id) - 1]).toMatchObject({
    flag: 0,
    responseName: '关务经理的下级岗位',
  })
  // The later spreads win: flag 0 makes the call an edit in place of the line's own flag, and more
  // may turn it into a removal with flag 1.
  const change = (line: Line, more: object) =>
    ask('updaterespose', { ...texts, ...line, responsibileId: line.id, flag: 0, ...more })
  // The clerk already stands below the manager, so this move would close a circle.
  expect(await change(manager, { pid: clerk.id })).toMatchObject({ ret: -1 })
  expect(await change(clerk, { responseName: '关务经理' })).toMatchObject({ ret: -1, msg: '该岗位名称已存在' })
  expect(await change(manager, { flag: 1 })).toMatchObject({ ret: 0 })
  expect(await named('报关员')).toMatchObject({ pid: 0 })
})

it('keeps two lists of items, whatever signs they hold, and no position goes before them', async () => {
  const { id: responsibileId } = await add('单证员')
  const save = (flag: number, ...items: string[]) =>
    ask('postsaveContent', { ...joinItems(items.map((content) => ({ content }))), flag, responsibileId, userId: admin })
  await save(0, '制单')
  // The hyphen separates items in the request, so one inside an item must arrive as the full-width
  // sign; the blank item is dropped and does not use up a number.
  await save(1, '3-5年经验', ' ', '本科')
  const [record] = (await ask('resposibileContentList', { responsibileId })).result.resList
  expect(record.items).toEqual([
    { flag: 0, num: 1, content: '制单' },
    { flag: 1, num: 1, content: '3－5年经验' },
    { flag: 1, num: 2, content: '本科' },
  ])
  const remove = (userId: number) => ask('updaterespose', { responsibileId, userId, flag: 1 })
  expect(await remove(admin)).toMatchObject({ ret: -1, msg: '该岗位下面有职责请您先删除' })
  // Saving no items empties a list. Both have to be emptied, as each save replaces only the list
  // of its flag.
  await save(0)
  await save(1)
  expect(await remove(staff)).toMatchObject({ ret: -1, msg: '您没有岗位管理权限' })
  expect(await remove(admin)).toMatchObject({ ret: 0 })
})
