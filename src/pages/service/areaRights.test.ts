// @vitest-environment happy-dom
import { expect, test } from 'vitest'
import { raise } from '@/platform/events'
import { inPage } from '../../../tests/inPage'
import { areaRight, handMenuEntryOn, Right } from './areaRights'
import { Refusal } from './request'

test("the pages of an area hand its menu entry on, and never another area's", () => {
  const area = 'pages/application/taxes'
  areaRight(`${area}/taxes_home`, 'CDBH00024001', '')
  const home = { path: `${area}/taxes_home`, values: { id: '1901' } }
  const detail = { path: `${area}/taxes_detail`, values: { id: '3', buttonid: '1901' } }
  expect(handMenuEntryOn(home, detail.path)).toEqual({ buttonid: '1901' })
  expect(handMenuEntryOn(detail, `${area}/taxes_addnew`)).toEqual({ buttonid: '1901' })
  expect(handMenuEntryOn(detail, home.path)).toEqual({ id: '1901' })
  expect(handMenuEntryOn(detail, 'pages/application/post/post_home')).toEqual({})
})

test('a right whose request got lost is asked again on return, and when the network is back', async () => {
  for (const comesBack of ['user', 'network']) {
    const answers = [new Refusal('网络错误', 0), true, new Refusal('网络错误', 0)]
    const right = new Right('', async () => {
      const answer = answers.shift()!
      if (answer instanceof Refusal) throw answer
      return answer
    })
    const { result: granted, page } = inPage(() => right.use())
    const come = async () => {
      if (comesBack === 'network') raise('com.vexo.reconnected', undefined)
      else for (const shown of [false, true]) page.setShown(shown)
      await new Promise((resolve) => setTimeout(resolve))
    }
    expect(granted.value).toBe(false)
    await come()
    expect(granted.value).toBe(true)
    // What the server has said holds until it says otherwise.
    await come()
    expect(granted.value).toBe(true)
  }
})
