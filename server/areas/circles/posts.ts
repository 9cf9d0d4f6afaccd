/*
 * Answers the requests for the posts of a circle: their classes, lists, details, new posts and
 * comments. All of these lie in the shared register, and `circlePostRecord` shapes a post the same
 * way for lists and for the detail. `flag` divides both posts and classes, and a new post must
 * take a class of its own flag.
 */
import type { PostFlag } from '../../../src/pages/quanzih5/parts/posts/types.ts'
import { type Call, endpoint, gone, ok, personOf, refuse } from '../../core/index.ts'
import { stamp } from '../../core/times.ts'
import {
  circleAuthor,
  circleComments,
  circlePostClasses,
  circlePostRecord,
  circlePosts,
  circles,
  findCirclePosts,
} from '../../registers/circles.ts'

/**
 * For requests that can't go on without the post: `gone` ends them, so callers always get a
 * record.
 */
const postOf = (id: string) => circlePosts.get(id) ?? gone('该内容已删除')
const flagOf = (call: Call<'flag'>) => call.number('flag') as PostFlag

endpoint('selectAllkind', (call) =>
  ok(circlePostClasses.where({ flag: flagOf(call) }).map(({ id, name }) => ({ id, name }))),
)

endpoint('allkindClass', (call) => {
  const name = call.text('name').trim()
  if (!name) refuse('请输入分类名称')
  // The flag arrives as `kindClass` in this request.
  circlePostClasses.add({ flag: call.number('kindClass') as PostFlag, name })
  return ok()
})

endpoint('selectkindClass', (call) => {
  // Without `classN` the spread of false adds no condition, so posts of every class fit.
  const fits = { flag: flagOf(call), ...(call.has('classN') && { classN: call.number('classN') }) }
  const found = findCirclePosts([call.number('quanId')], fits, call.text('title'))
  return ok(found.map((post) => circlePostRecord(post, call)))
})

endpoint('selectkindClassDetialForUserId', (call) => {
  const own = findCirclePosts([call.number('quanId')], { flag: flagOf(call), creId: call.number('userId') })
  return ok({ selectQuanUserDetial: own.map((post) => circlePostRecord(post, call)) })
})

endpoint('addallkind', (call) => {
  const title = call.text('title').trim()
  if (!title) refuse('请输入标题')
  const circle = circles.get(call.text('quanId')) ?? gone('该圈子不存在或已删除')
  // Looked up by id and flag together, so the id of a class that belongs to another flag is
  // refused like an unknown one.
  const category = circlePostClasses.find({ id: call.number('classN'), flag: flagOf(call) }) ?? refuse('请选择分类')
  circlePosts.add({
    quanId: circle.id,
    flag: flagOf(call),
    classN: category.id,
    creId: personOf(call.text('creId')).id,
    creTime: stamp(),
    title,
    description: call.text('description'),
    content: call.text('content'),
    imgUrl: call.text('imgUrl'),
    addr: call.text('addr'),
    newAddr: call.text('newAddr'),
    startTime: call.text('startTime'),
    endTime: call.text('endTime'),
    moneyName: call.text('moneyName'),
    phone: call.text('phone'),
    count: call.text('count'),
  })
  return ok()
})

// A post that is gone gives two empty lists here, whereas commenting on it is refused.
endpoint('selectkindClassDetial', (call) => {
  const post = circlePosts.get(call.text('id'))
  if (!post) return ok({ detial: [], discussDetial: [] })
  const discussDetial = circleComments
    .comments(post.id)
    .map(({ userId, content, time }) => ({ ...circleAuthor(userId, call), content, creTime: time }))
  return ok({ detial: [circlePostRecord(post, call)], discussDetial })
})

endpoint('addallkindDiscuss', (call) => {
  // The text of the comment comes in `name`. `postOf` runs first, so no comment is stored for a
  // deleted post.
  circleComments.comment(postOf(call.text('kindClassId')).id, call.text('creId'), call.text('name'))
  return ok()
})
