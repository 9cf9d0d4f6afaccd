// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import { nextTick, ref } from 'vue'
import { drawInPage } from '../../../tests/inPage'
import { Refusal } from '@/pages/service/request'
import type { ClassNode } from './classes'
import ClassLevels from './ClassLevels.vue'
import OptionRow from './OptionRow.vue'
import OptionSheet from './OptionSheet.vue'

it('several options count once they are confirmed, in their own order', async () => {
  const [show, ticked] = [ref(true), ref(['3', 1])]
  const options = ['甲', '乙', '丙'].map((text, index) => ({ text, value: index + 1 }))
  const { tap } = drawInPage(OptionSheet, () => ({
    options,
    show: show.value,
    ticked: ticked.value,
    'onUpdate:show': (value: boolean) => (show.value = value),
    'onUpdate:ticked': (value: number[]) => (ticked.value = value),
  }))
  await tap('甲')
  await tap('乙')
  expect(ticked.value).toEqual(['3', 1])
  show.value = false
  await nextTick()
  show.value = true
  await nextTick()
  await tap('乙')
  await tap('确定')
  expect([ticked.value, show.value]).toEqual([[1, 2, 3], false])
})

it('an option that is taken back leaves no name on its row', async () => {
  const above = ref<number | ''>(2)
  const { root, tap } = drawInPage(OptionRow, () => ({
    label: '上级岗位',
    options: [{ text: '董事长', value: 1 }],
    text: '总经理',
    clearable: true,
    modelValue: above.value,
    'onUpdate:modelValue': (value: number) => (above.value = value),
  }))
  expect(root.textContent).toContain('总经理')
  await tap('清除上级岗位')
  expect([above.value, root.textContent]).toEqual(['', expect.not.stringContaining('总经理')])
})

it('a whole tree of classes ends where nothing lies below', async () => {
  const chosen = vi.fn()
  const tree: ClassNode[] = [
    {
      id: 1,
      name: '办公',
      below: [
        { id: 2, name: '设备', below: [] },
        { id: 3, name: '纸品' },
      ],
    },
  ]
  const { tap } = drawInPage(ClassLevels, () => ({ load: async () => tree, onChoose: chosen }))
  await tap('办公')
  await tap('设备')
  expect(chosen).not.toHaveBeenCalled()
  await tap('纸品')
  expect(chosen.mock.calls).toEqual([[tree[0]!.below![1]]])
})

it('of classes that are asked for level by level any can be chosen, and a failed level is asked again', async () => {
  const chosen = vi.fn()
  const answers = [[{ id: 1, name: '生产' }], new Refusal('网络错误', 0), [{ id: 2, name: '原料' }], []]
  const load = vi.fn(async () => {
    const answer = answers.shift()!
    if (answer instanceof Refusal) throw answer
    return answer
  })
  const { tap } = drawInPage(ClassLevels, () => ({ load, any: true, onChoose: chosen }))
  await tap('生产')
  await tap('点击重试')
  await tap('原料')
  await tap('选择“原料”')
  expect(chosen.mock.calls).toEqual([[{ id: 2, name: '原料' }]])
  expect(load.mock.calls.map(([parent]: unknown[]) => (parent as ClassNode | undefined)?.id)).toEqual([
    undefined,
    1,
    1,
    2,
  ])
})
