import { expect, test } from 'vitest'
import { pages } from './pageTable'
import { routes } from './routes'

test('every route has its page', () => {
  expect(routes.map(({ path }) => path).filter((path) => !pages[`../${path}.vue`])).toEqual([])
})
