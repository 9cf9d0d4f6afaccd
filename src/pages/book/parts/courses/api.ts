/*
 * Fetches the list of courses, their categories and the parts of a single course, and describes
 * how a comment is sent and found again. Introduction, catalogue and comments share one endpoint
 * and differ only in the flag that `part` passes on; a missing answer or list becomes an empty
 * one. The comment store lists through `comments`, so it reads the same rows as the page.
 */
import type { ClassNode } from '@/components/form/classes'
import { currentUser } from '@/pages/service/currentUser'
import { pagedEndpoint } from '@/pages/service/pagedEndpoint'
import type { Id } from '@/pages/service/people'
import { ask } from '@/pages/service/request'
import type { Addition } from '@/pages/service/storeOnce'
import type { CourseComment, CourseFilter } from './types'

const me = () => currentUser().user_id

const found = pagedEndpoint('keChengListForCondition', {
  page: 'pageCurrent',
  pages: 'result.page.pages',
  rows: 'result.teamContentDetial',
  lastIsCount: true,
})
export const courses = (page: number, filter: CourseFilter) => found(page, { userId: me(), ...filter })

export const categories = async (): Promise<ClassNode[]> =>
  ((await ask('classList'))?.classList ?? []).map(({ id, name, twoClass }) => ({ id, name, below: twoClass ?? [] }))

const part = (keChengPackageId: Id, flag: 0 | 1 | 2) =>
  ask('keChengDetial', { userId: me(), keChengPackageId, flag, pageCurrent: 0 })
export const introduction = async (id: Id) => (await part(id, 0))?.classPackage ?? []
export const catalogue = async (id: Id) => (await part(id, 1))?.keChengList ?? []
export const comments = async (id: Id) => (await part(id, 2))?.keChengDiscussList ?? []
export const commentStore = (classPackageId: Id): Addition<{ content: string }, CourseComment> => ({
  add: ({ content }) => ask('addAllDiscuss', { userId: me(), content, classPackageId }),
  listed: {
    // A `CourseComment` carries no user id, so the name is what picks out the user's own.
    rows: async () => (await comments(classPackageId)).filter(({ name }) => name === currentUser().user_name),
    shows: ({ content }) => ({ content }),
  },
})
