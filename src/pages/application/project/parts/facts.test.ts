// @vitest-environment happy-dom
import { expect, it } from 'vitest'
import { setUserStorage } from '@/pages/service/currentUser'
import { isResponsible } from './facts'

it('lets everybody report who got the work, unless the node names others', () => {
  setUserStorage({ id: 3, name: '林小雨' } as never)
  const [others, mine] = [
    { id: 25, name: '高翔' },
    { id: '3', name: '小雨' },
  ]
  const open = [
    undefined,
    '',
    '[]',
    '[null]',
    '[{"name":""}]',
    '华东区',
    JSON.stringify([others, mine]),
    '[{"name":"林小雨"}]',
  ]
  for (const responseList of open) expect(isResponsible({ responseList }), responseList).toBe(true)
  for (const list of [[others], [{ name: '高翔' }]])
    expect(isResponsible({ responseList: JSON.stringify(list) })).toBe(false)
})
