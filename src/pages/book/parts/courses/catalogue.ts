import { readStore, writeStore } from '@/platform/store'
import { currentUser } from '@/pages/service/currentUser'
import type { Id } from '@/pages/service/people'
import type { CourseCatalogueNode } from './types'

/** A node, and those beside it. */
export interface CataloguePlace {
  node: CourseCatalogueNode
  siblings: readonly CourseCatalogueNode[]
}
type Marks = ReadonlySet<CourseCatalogueNode>

/** The lines that show: every chapter, and what lies below the unfolded ones. */
export const rowsOf = (
  nodes: readonly CourseCatalogueNode[],
  marked: Marks,
  depth = 0,
): (CataloguePlace & { depth: number })[] =>
  nodes.flatMap((node) => [
    { node, depth, siblings: nodes },
    ...(marked.has(node) ? rowsOf(node.net ?? [], marked, depth + 1) : []),
  ])

/** The marks after a tap: it unfolds or folds; what can be opened is marked, alone among its siblings. */
export function tapped({ node, siblings }: CataloguePlace, marked: Marks): Marks {
  const next = new Set(marked)
  if (node.keChengUrl) siblings.forEach((other) => next.delete(other))
  else if (next.delete(node)) return next
  return next.add(node)
}

/** The way from a chapter to the first lesson that can be opened; empty where there is none. */
export function wayToFirst(nodes: readonly CourseCatalogueNode[]): CataloguePlace[] {
  for (const node of nodes) {
    const below = node.keChengUrl ? [] : wayToFirst(node.net ?? [])
    if (node.keChengUrl || below.length) return [{ node, siblings: nodes }, ...below]
  }
  return []
}

const lessonsOf = (nodes: readonly CourseCatalogueNode[]): CourseCatalogueNode[] =>
  nodes.flatMap((node) => [...(node.keChengUrl ? [node] : []), ...lessonsOf(node.net ?? [])])

const key = (course: Id) => `courseLessons${currentUser().user_id}_${course}`
const openedIn = (course: Id) => readStore<string[]>(key(course)) ?? []

/** The server keeps no progress: the phone remembers which lessons its user has opened. */
export function rememberLesson(course: Id, { id }: CourseCatalogueNode): void {
  writeStore(key(course), [...new Set([...openedIn(course), String(id)])])
}

/** How much of the course the user has opened, in percent. */
export function progressIn(course: Id, chapters: readonly CourseCatalogueNode[]): number {
  const lessons = lessonsOf(chapters)
  const opened = new Set(openedIn(course))
  const seen = lessons.filter(({ id }) => opened.has(String(id))).length
  return lessons.length ? Math.round((seen / lessons.length) * 100) : 0
}
