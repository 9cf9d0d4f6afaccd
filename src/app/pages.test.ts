import { expect, test } from 'vitest'
import { pages } from './pageTable'
import { routes } from './routes'

test('every route has its page, and every page its route', () => {
  const files = Object.keys(pages).map((file) => file.slice('../'.length, -'.vue'.length))
  expect(files.toSorted()).toEqual(routes.map(({ path }) => path).toSorted())
})
