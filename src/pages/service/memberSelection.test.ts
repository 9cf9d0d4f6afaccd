// @vitest-environment happy-dom
import { expect, it } from 'vitest'
import { choosePeople } from './memberSelection'

it('leaves those who stay chosen as the form knows them, so that two people can change a list of members', async () => {
  const before = [
    { id: '3', name: '林小雨' },
    { id: '9', name: '白露' },
  ]
  const added = { id: 4, name: '江海', deptname: '销售部' }
  // The picker writes id 3 as a number, the form as text; both become the key '3', so `before[0]`
  // returns without `key` and `checked`. Id 9 is absent and drops out.
  const answer = { select: [{ id: 3, name: '林小雨', key: 'L', checked: true }, added] }
  const page = { choose: async () => answer as never }
  const chosen = await choosePeople(page, 'pages/application/project/project_people', { select: before })
  expect(chosen).toEqual([before[0], added])
})
