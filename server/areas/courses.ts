/*
 * Serves the course catalogue: categories, a searchable list in pages, the details of one course,
 * its comments and its cover. Courses and categories come from the seed records, while comments
 * are kept by `reactions` under the course's id. The nested outline of a course is turned into
 * numbered nodes with file addresses at the time of asking.
 */
import type { CourseCatalogueNode } from '../../src/pages/book/parts/courses/types.ts'
import { web } from '../core/http.ts'
import { type Call, endpoint, ok, reactions, refuse } from '../core/index.ts'
import { classes, type Course, courses, type Outline } from './courses/seeds.ts'
import { sendCover } from './pictures.ts'

/** The company's courses, with their lessons and what is said to them. */

const said = reactions('courses')
const perPage = 10

// Exactly two levels are sent: the classes without a parent, and those right below each.
endpoint('classList', () => {
  const below = (pid: number) => classes.where({ pid }).map(({ id, name }) => ({ id, name }))
  return ok({ classList: below(0).map((one) => ({ ...one, twoClass: below(one.id) })) })
})

/**
 * Keyed by the `flag` of the request: 0 puts the latest first, 1 the most joined. With another
 * flag the stored order stays.
 */
const orders: Record<string, (one: Course, other: Course) => number> = {
  0: (one, other) => other.published.localeCompare(one.published),
  1: (one, other) => other.number - one.number,
}

endpoint('keChengListForCondition', (call) => {
  const [text, category] = [call.text('condiiton').trim(), call.number('tasteClassId')]
  // The text may stand in the title or the teacher's name; category 0 means all of them.
  const found = courses.where(
    ({ title, teacherName, classId }) =>
      (title.includes(text) || teacherName.includes(text)) && (!category || classId === category),
  )
  const order = orders[call.text('flag')]
  // Pages count from 0 here: page 1 starts at entry 10. Thirteen found courses make two pages, the
  // second with three.
  const from = call.number('pageCurrent') * perPage
  return ok({
    teamContentDetial: (order ? found.toSorted(order) : found)
      .slice(from, from + perPage)
      .map(({ id, title, teacherName }) => ({ id, title, teacherName, frontcover: `/course/cover/${id}.svg` })),
    page: { pages: Math.ceil(found.length / perPage) },
  })
})

/** Lessons are told by their addresses: what stands for every video and document of the seed records. */
const files: Record<string, string> = { 视频: 'lesson.mp4', 文档: 'handout.pdf' }

/** The catalogue as it is sent, its nodes numbered through. */
function catalogueOf(outline: Outline, origin: string): CourseCatalogueNode[] {
  // Shared by all levels of the recursion, so no number appears twice within a course.
  let id = 0
  const nodes = (inside: Outline): CourseCatalogueNode[] =>
    Object.entries(inside).map(([name, what]) => {
      // Numbered before going deeper: a chapter is 1, its first section 2, and that section's
      // lessons 3 and 4.
      const node = { id: ++id, name }
      if (typeof what === 'object') return { ...node, net: nodes(what) }
      const [kind = '', time = ''] = what.split(' ')
      return { ...node, time, keChengUrl: `${origin}/admin/static/courses/${files[kind]}` }
    })
  return nodes(outline)
}

const courseOf = (id: string) => courses.get(id) ?? refuse('该课程已下架')

// Flag 0 asks for the introduction, 1 for the catalogue, and another value for the comments, the
// last stored first.
endpoint('keChengDetial', (call: Call<'keChengPackageId' | 'flag' | 'userId' | 'pageCurrent'>) => {
  const { id, title, number, teacherName, content, outline } = courseOf(call.text('keChengPackageId'))
  if (call.text('flag') === '0') return ok({ classPackage: [{ title, number, teacherName, content }] })
  if (call.text('flag') === '1') return ok({ keChengList: catalogueOf(outline, call.origin) })
  const keChengDiscussList = said
    .comments(id)
    .toReversed()
    .map(({ name, avatar, time: creTime, content }) => ({ name, avatar, creTime, content }))
  return ok({ keChengDiscussList })
})

endpoint('addAllDiscuss', (call) => {
  said.comment(courseOf(call.text('classPackageId')).id, call.text('userId'), call.text('content'))
  return ok()
})

/** A cover for each course. */
web.get('/admin/course/cover/:id{[0-9]+\\.svg}', (context) => {
  // The name still ends in ".svg"; `parseInt` stops at the dot and makes 12 of "12.svg".
  const course = courses.get(Number.parseInt(context.req.param('id')))
  return course ? sendCover(context, course.icon, course.id) : context.notFound()
})
