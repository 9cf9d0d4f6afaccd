import { expect, it } from 'vitest'
import type { DiskEntry } from '../../src/pages/application/crm/contract/types.ts'
import { ask } from '../core/index.ts'
import { archive } from '../registers/disks.ts'
import './colleagues.ts'
import './disks.ts'

const [admin, leader, staff, otherAdmin] = [1, 2, 3, 51]
const comid = 100001

it('hides a locked folder of the archive, with all that lies in it, from those who were not named', async () => {
  const add = (name: string, pid: number, discUrl = '') =>
    archive.add({ comId: comid, pid, name, flag: discUrl ? 1 : 0, discUrl, userId: admin }).id
  const outer = add('投标', 0)
  const inner = add('报价', outer)
  add('底价.jpg', inner, 'https://files.example/1.jpg')
  const names = async (userId: number, discId: number | '', condition = '') => {
    const answer = await ask('discList', { condition, discId, userId, comid, pageNum: 0 })
    return answer.rows?.map((entry: DiskEntry) => entry.name) ?? answer.msg
  }
  const lock = (userId: number, userS: string) => ask('setingDiscLock', { dictId: outer, userId, flag: 0, userS })

  expect(await names(staff, inner)).toEqual(['底价.jpg'])
  for (const refused of [staff, otherAdmin]) expect(await lock(refused, `${refused}`)).toBe('ERROR')
  expect(await lock(admin, `${leader}`)).toBe('SUCCESS')
  for (const seeing of [admin, leader]) expect(await names(seeing, '', '投标')).toEqual(['投标'])
  expect(await names(staff, '', '投标')).toEqual([])
  for (const hidden of [staff, otherAdmin]) expect(await names(hidden, inner)).toBe('该文件夹不存在')
  const { result } = await ask('userListByZI', { comid, discId: outer })
  const people = result.arrList.flatMap(({ data }: { data: { id: number; checked: boolean }[] }) => data)
  expect(people.filter(({ checked }: { checked: boolean }) => checked)).toMatchObject([{ id: leader }])

  await lock(admin, '')
  expect(await names(staff, inner)).toEqual(['底价.jpg'])
})

it('lets administrators alone add to the archive, and nobody to a folder of another company', async () => {
  const folder = { name: '新', state: 2, discUrl: '', flag: 0, pid: '', comid }
  expect(await ask('saveDisc', { ...folder, userId: staff })).toMatchObject({ ret: -1 })
  expect(await ask('savePublicDisc', { ...folder, userId: staff })).toMatchObject({ ret: 0 })
  const { result } = await ask('publicdiscLIst', { condition: '新', discId: '', comid, pageNum: 0 })
  const [{ id: pid }] = result.discListNew.rows
  expect(await ask('savePublicDisc', { ...folder, pid, userId: otherAdmin })).toMatchObject({ ret: -1 })
})
