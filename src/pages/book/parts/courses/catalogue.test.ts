// @vitest-environment happy-dom
import { expect, test } from 'vitest'
import { type CataloguePlace, rowsOf, tapped, wayToFirst } from './catalogue'
import type { CourseCatalogueNode } from './types'

/**
 * The name doubles as the id; without children or an address a node can neither show anything
 * below nor be opened.
 */
const node = (name: string, net?: CourseCatalogueNode[], keChengUrl?: string) => ({ id: name, name, net, keChengUrl })
const lesson = (name: string) => node(name, undefined, `https://x/${name}.mp4`)
const [one, two] = [lesson('1.1.1'), lesson('1.1.2')]
const section = node('1.1', [one, two])
/**
 * Chapter 0 is empty, chapter 1 has its lessons two levels down, and 2 is itself a lesson at the
 * top level.
 */
const chapters = [node('0'), node('1', [section]), lesson('2')]

const names = (places: readonly CataloguePlace[]) => places.map(({ node }) => node.name)

test('the first lesson is found behind chapters that hold none', () => {
  expect(names(wayToFirst(chapters))).toEqual(['1', '1.1', '1.1.1'])
  expect(names(wayToFirst(chapters.slice(2)))).toEqual(['2'])
  expect(wayToFirst([node('0', [])])).toEqual([])
})

test('chapters unfold and fold; of the lessons beside one another only the last opened is marked', () => {
  const top = { node: chapters[1]!, siblings: chapters }
  const inside = [
    { node: section, siblings: [section] },
    { node: one, siblings: [one, two] },
    { node: two, siblings: [one, two] },
    { node: two, siblings: [one, two] },
  ]
  // Each tap gets the marks of the one before. The second tap on 1.1.2 marks it again, since a
  // lesson never folds.
  const marked = [top, ...inside].reduce((marks, place) => tapped(place, marks), new Set() as ReturnType<typeof tapped>)
  expect([...marked].map(({ name }) => name)).toEqual(['1', '1.1', '1.1.2'])
  expect(names(rowsOf(chapters, marked))).toEqual(['0', '1', '1.1', '1.1.1', '1.1.2', '2'])
  // Folding 1 removes only its own mark: 1.1 keeps its mark, but `rowsOf` no longer reaches it.
  expect(names(rowsOf(chapters, tapped(top, marked)))).toEqual(['0', '1', '2'])
})
