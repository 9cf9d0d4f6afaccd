// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { reactive } from 'vue'
import { drawInPage } from '../../../tests/inPage'
import { Refusal } from '@/pages/service/request'
import LineList from './LineList.vue'

interface Line {
  name: string
}

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

it('a line leaves with a question if something was filled in, and stays when the server refuses', async () => {
  const form = reactive({ lines: [{ name: '房租' }] as Line[] })
  const remove = vi.fn(async ({ name }: Line) => {
    if (name === '房租') throw new Refusal('已结账')
  })
  const { page, tap } = drawInPage(LineList, () => ({
    noun: '支出',
    fresh: () => ({ name: '' }),
    remove,
    question: '是否删除',
    modelValue: form.lines,
    'onUpdate:modelValue': (lines: Line[]) => (form.lines = lines),
  }))
  /** Two taps of one finger count once. */
  const tapLater = async (label: string) => {
    await vi.advanceTimersByTimeAsync(400)
    await tap(label)
  }
  const names = () => form.lines.map(({ name }) => name)

  await tap('添加支出')
  await tapLater('添加支出')
  expect(names()).toEqual(['房租', '', ''])
  form.lines[2]!.name = '水电'
  await tapLater('删除第2条支出')
  await vi.waitFor(() => expect(names()).toEqual(['房租', '水电']))

  await tapLater('删除第2条支出')
  page.state.questions.pop()!.resolve(1)
  await tapLater('删除第2条支出')
  page.state.questions.pop()!.resolve(0)
  await vi.waitFor(() => expect(names()).toEqual(['房租']))

  await tapLater('删除第1条支出')
  page.state.questions.pop()!.resolve(0)
  await vi.waitFor(() => expect(remove).toHaveBeenCalledTimes(3))
  expect(names()).toEqual(['房租'])
})
