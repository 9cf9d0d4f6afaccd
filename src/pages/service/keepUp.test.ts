import { expect, it } from 'vitest'
import { keepUp } from './keepUp'

it('ends the run that goes on, then runs once for all that was asked meanwhile', async () => {
  const ends: (() => void)[] = []
  const read = keepUp(() => new Promise<void>((resolve) => ends.push(resolve)))
  const settled = () => new Promise((resolve) => setTimeout(resolve))
  const all = [read(), read(), read()]
  await settled()
  expect(ends).toHaveLength(1)
  ends[0]!()
  await settled()
  expect(ends).toHaveLength(2)
  ends[1]!()
  await Promise.all(all)
  void read()
  expect(ends).toHaveLength(3)
})
