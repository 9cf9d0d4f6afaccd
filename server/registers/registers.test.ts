/*
 * Checks the registers against their seeded data, mostly through the same functions that requests
 * would use. The tests patch, add and remove records, and nothing here resets them in between, so
 * a later test sees what an earlier one left. Names, counts and person ids expected here come from
 * the seeds and must change with them.
 */
import { expect, it } from 'vitest'
import { namesIn } from '../../src/pages/service/texts.ts'
import { Call, people } from '../core/index.ts'
import { monthFromNow } from '../core/times.ts'
import * as circles from './circles.ts'
import * as trade from './commodities.ts'
import { sharedDisk } from './disks.ts'
import { changePost, findPosts } from './posts.ts'
import * as projects from './projects.ts'
import { findSuppliers, supplierClasses } from './suppliers.ts'
import { reportOnMonth } from './reports.ts'
import { taskPlans, tasksOfMonth } from './tasks.ts'

const comid = 100001
const names = (list: { name: string }[]) => list.map(({ name }) => name)

// Two areas write the same project fields, so this saves one prospect in turn from planning and
// from customer relations.
it('keeps in a project what the other side wrote', () => {
  // Reads the record again by id on each call, so that it shows the latest patch.
  const managersOf = (id: number) => namesIn(projects.projects.get(id)!.projectManager)
  const [prospect] = projects.findProjects(comid, '康禾')
  const { name, content, projectBusiness } = projects.projectRecord(prospect!)
  // `projectBusiness` is sent as the money because the record's own `money` is empty for text that
  // is no number, and `fromPlanning` would write that over the typed name.
  const planned = { name, content, money: projectBusiness, mainUser: '许院长', creId: 1 }
  projects.projects.patch(prospect!.id, projects.fromPlanning(new Call(planned)))
  expect(managersOf(prospect!.id)).toBe('许院长')
  // Ids of known people turn the field into a JSON list of `id` and `name`; the typed name before
  // matched nobody and stayed as text.
  projects.projects.patch(prospect!.id, projects.fromPlanning(new Call({ ...planned, mainUser: '2,3' })))
  expect(projects.projects.get(prospect!.id)).toMatchObject({
    projectBusiness: '财务 方经理',
    projectSkill: '设备科 罗工',
  })
  expect(managersOf(prospect!.id)).toBe('周明远、林小雨')

  // Without a `projectName` in the call, the name must survive, since only sent fields get into
  // the patch.
  const remark = new Call({ projectRemark: '样品已寄', projectCreId: 3 })
  projects.projects.patch(prospect!.id, projects.fromCustomerRelations(remark))
  expect(projects.projects.get(prospect!.id)).toMatchObject({ projectName: name, projectRemark: '样品已寄' })
  // Text that does not parse as a list, such as "[1", comes back as typed, while an empty list
  // names nobody.
  expect([managersOf(prospect!.id), namesIn('赵总'), namesIn('[1'), namesIn('[]')]).toEqual([
    '周明远、林小雨',
    '赵总',
    '[1',
    '',
  ])
})

it('shows what a supplier offers from both sides, and files by classes of any depth', () => {
  const [racks] = findSuppliers(comid, '钢立')
  const [pallet] = trade.findCommodities(comid, '托盘')
  const quote = trade.offers.find({ supplierId: racks!.id, commodityId: pallet!.id })!.quote
  const [towel] = trade.findCommodities(comid, '浴巾')
  // Setting the list again must keep the quote of the pallet, which was offered before; the towel
  // is new and starts with an empty quote.
  trade.setCommodities(racks!.id, [pallet!.id, towel!.id])
  expect(trade.offers.where({ supplierId: racks!.id }).map((offer) => offer.quote)).toEqual([quote, ''])
  // One offer is from this supplier and one from another, so removing this supplier must leave
  // exactly one.
  expect(trade.offers.count({ commodityId: towel!.id })).toBe(2)
  trade.removeSupplier(racks!.id)
  expect(trade.offers.count({ commodityId: towel!.id })).toBe(1)

  const hotel = trade.categories.all.find({ name: '酒店用品' })!
  expect(names(trade.findCommodities(comid, '', hotel.id))).toEqual(['60支贡缎四件套', '加厚浴巾', '骨瓷餐盘'])
  expect(trade.categoryTree()[1]!.nextList[0]!.nex2tList).toMatchObject([{ name: '床品' }, { name: '毛巾' }])
})

it('refuses to remove a class in use, and changes only what is sent', () => {
  const { all, below, change } = supplierClasses
  const [storage] = below(comid, 0)
  const [, pallets] = below(comid, storage!.id)
  // The seeds file no supplier directly under the first class, only in classes further down,
  // whereas the second holds suppliers itself. Both must be refused.
  for (const { id, name } of [storage!, pallets!])
    expect(() => change(new Call({ supplierClassId: id, supplierClassName: name, flag: 1 }))).toThrow('正在使用')
  // With flag 0 the same call renames; code and parent are not sent and must stay.
  change(new Call({ supplierClassId: pallets!.id, supplierClassName: '托盘', flag: 0 }))
  expect(all.get(pallets!.id)).toMatchObject({ name: '托盘', code: '2', pid: storage!.id })
})

it('takes people along when their post is renamed, and nobody of another company', () => {
  const [post] = findPosts(comid, '销售代表')
  // Person 53 gets the same post name on purpose: the rename goes through the colleagues of the
  // post's own company, so an equal name elsewhere must not change.
  people.patch(53, { responseName: '销售代表' })
  changePost(post!.id, { responseName: '客户代表' })
  expect([people.get(3)!.responseName, people.get(53)!.responseName]).toEqual(['客户代表', '销售代表'])
})

it('keeps the folder for pictures of tasks in the shared disk of every company', () => {
  for (const company of [comid, 100002]) expect(names(sharedDisk.inFolder(company, 0))).toContain('任务图片')
  const folder = { comId: comid, pid: 0, flag: 0, discUrl: '', userId: 1 } as const
  // These would be a step upwards, a nested path and a blank name.
  for (const name of ['..', 'a/b', ' ']) expect(() => sharedDisk.add({ ...folder, name })).toThrow('文件夹名称')
})

it('finds the report, the tasks and their plans that count for an assessment', () => {
  expect(reportOnMonth(3, monthFromNow(-1))?.content).toContain('38 万元')
  const [visits] = tasksOfMonth(3, monthFromNow(-1))
  expect(taskPlans.comments(visits!.id)).toMatchObject([{ name: '林小雨' }])
  // Person 1 only created or follows such tasks, and `tasksOfMonth` looks at `members` alone.
  expect(tasksOfMonth(1, monthFromNow(-1))).toEqual([])
})

it('shows posts in their own circle, under the name that their author has there', () => {
  const [trading, design] = circles.circlesOf(1)
  const [post] = circles.findCirclePosts([design!.id])
  expect(circles.circlePostRecord(post!, new Call({}))).toMatchObject({
    creName: '沈知夏',
    className: '求助与合作',
    creSkill: '设计师',
  })
  // The profile takes the id of the post's author, 52. Until it exists, the post shows other
  // details for the same person.
  circles.circleProfiles.add({ id: 52, name: '知夏', skill: '包装设计' })
  expect(circles.circlePostRecord(post!, new Call({}))).toMatchObject({ creName: '知夏', creSkill: '包装设计' })
  circles.removeCircle(design!.id)
  expect(names(circles.circlesOf(1))).toEqual([trading!.name])
  expect(circles.findCirclePosts([design!.id])).toEqual([])
  // Removing one circle must leave the posts of the other untouched.
  expect(circles.findCirclePosts([trading!.id])).toHaveLength(4)
})
