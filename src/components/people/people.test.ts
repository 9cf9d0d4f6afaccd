import { expect, it } from 'vitest'
import { initialOf } from '@/platform/pinyin'
import { byInitial } from './favourites'
import { inListOrder, letterSections } from './letters'

const person = (id: number | string, name: string) => ({ id, name })

it('shows everybody whatever order and letters the groups come in', () => {
  const sections = letterSections([
    { later: 'C', data: [person(1, '陈'), person(2, '蔡')] },
    { later: '?', data: [person(3, '7号')] },
    { later: 'B', data: [] },
    { later: 'a', data: [person(4, '安')] },
    { later: '#', data: [person(5, '9号')] },
    { later: 'D', data: null as never },
  ])
  expect(sections.map(({ key, items }) => [key, items.map((entry) => entry.id)])).toEqual([
    ['A', [4]],
    ['C', [1, 2]],
    ['#', [3, 5]],
  ])
  expect(sections[2]!.items[1]).toMatchObject({ key: '#', name: '9号', itemIndex: 1, avatar: '', post: '' })
})

it('puts a choice into the order of the list, and keeps those who have left the company', () => {
  const sections = letterSections([{ later: 'A', data: [person(1, '安'), person(2, '艾'), person('3', '敖')] }])
  const chosen = inListOrder(sections, [person(99, '毕'), person(3, '敖'), person('1', '安')])
  expect(chosen.map(({ id }) => id)).toEqual([1, '3', 99])
})

it('tells the letter with which a name begins', () => {
  const letters = { 周明远: 'Z', 曾国藩: 'Z', 安然: 'A', 欧阳明月: 'O', 单雄信: 'S', ' alice': 'A', '7号': '7', '': '' }
  for (const [name, letter] of Object.entries(letters)) expect(initialOf(name), name).toBe(letter)
})

it('keeps favourites whose names begin alike together, digits first', () => {
  const names = ['周明远', '李想', '赵子龙', '9号楼', '2号楼', '卢卡'].map((name) => ({ name }))
  expect(byInitial(names).map(({ name }) => name)).toEqual(['2号楼', '9号楼', '周明远', '赵子龙', '李想', '卢卡'])
})
