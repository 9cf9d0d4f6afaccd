// @vitest-environment happy-dom
import { expect, it } from 'vitest'
import { usePagedList } from '@/pages/service/pagedList'
import { Refusal } from '@/pages/service/request'
import { drawInPage, inPage } from '../../tests/inPage'
import SwipeEditList from './SwipeEditList.vue'

// The new row is stored although the save fails, and it lands on the second page, which the list
// has not read. A second submit must therefore ask before it saves.
it('asks before it adds again what may stand on a page that is not read yet', async () => {
  const rows = ['华东', '华南', '华北'].map((name, id) => ({ id: id + 1, name }))
  // Two rows a page, counted from 0: page 0 holds ids 1 and 2, page 1 holds id 3 and, after the
  // save, id 4.
  const fetch = async (page: number) => ({ rows: rows.slice(page * 2, page * 2 + 2), pages: 2 })
  const { result: list } = inPage(() => usePagedList(fetch))
  // The row is added before the refusal is thrown, like a save whose answer got lost.
  const save = async ({ name }: { name: string }) => {
    rows.push({ id: rows.length + 1, name })
    throw new Refusal('网络错误', 0)
  }
  const editButton = { index: 0, off: '编辑', on: '取消' }
  const fields = { noun: '分组', sections: [{ list }], save, remove: async () => {}, editButton, editing: true }
  const { page, root, tap } = drawInPage(SwipeEditList, () => fields)
  await tap('新建分组')
  await expect.poll(() => root.querySelector('form')).toBeTruthy()
  const input = root.querySelector('form input') as HTMLInputElement
  input.value = '西南'
  input.dispatchEvent(new Event('input'))
  const confirm = () => root.querySelector('form')!.dispatchEvent(new Event('submit'))
  confirm()
  await expect.poll(() => rows).toHaveLength(4)
  // Two taps that follow one another faster are one wish.
  await new Promise((resolve) => setTimeout(resolve, 400))
  confirm()
  await expect.poll(() => page.state.questions[0]?.message ?? '').toContain('可能已保存')
  // A second save would have made it five.
  expect(rows).toHaveLength(4)
})
