import type { FriendPostRecord, PostReactionEntry } from '../../src/pages/book/parts/posts/types.ts'
import {
  type Call,
  colleaguesOf,
  endpoint,
  gone,
  menuEntry,
  ok,
  people,
  personOf,
  refuse,
  type Stored,
} from '../core/index.ts'
import { stamp } from '../core/times.ts'
import { circlePostRecord, circlesOf, findCirclePosts } from '../registers/circles.ts'
import { type FriendPost, posts, said } from './friendsCircle/posts.ts'
import './friendsCircle/scenery.ts'
import './friendsCircle/seeds.ts'

/** The company's social page: posts of colleagues, and what is new in a user's community circles. */

menuEntry('friendsCircle', { name: '朋友圈', icon: 'aperture', requestAddr: '' })

const perPage = 10
const pageOf = <Row>(rows: readonly Row[], index: number) => ({
  rows: rows.slice(index * perPage, (index + 1) * perPage),
  page: { pages: Math.ceil(rows.length / perPage) },
})

type Said = ReturnType<typeof said.likes>[number] & { content?: string }
const reaction = ({ about, userId, name, avatar, time, content }: Said, flag: string): PostReactionEntry => ({
  fiendQuanId: about,
  flag,
  deleted: '0',
  creTime: time,
  avatar,
  userName: name,
  userId,
  content: content ?? '',
})

const record = ({ id, creId, creTime, content, imgUrl, addr }: Stored<FriendPost>): FriendPostRecord => ({
  id,
  creId,
  userName: people.get(creId)?.name ?? '',
  userAvatar: people.get(creId)?.avatar ?? '',
  creTime: creTime.slice(0, 16),
  content,
  imgUrl,
  addr,
  zanFriendList: said.likes(id).map((like) => reaction(like, '1')),
  discussFriendList: said.comments(id).map((comment) => reaction(comment, '0')),
  other: '',
  deleted: '0',
})

function answer(wanted: (post: FriendPost) => boolean, index: number) {
  const newest = posts.where(wanted).toSorted((one, other) => other.creTime.localeCompare(one.creTime))
  const { rows, page } = pageOf(newest, index)
  return ok({ friendList: rows.map(record), page })
}

endpoint('friendList', (call) => {
  const colleagues = new Set(colleaguesOf(personOf(call.text('userId')).comId).map(({ id }) => id))
  return answer(({ creId }) => colleagues.has(creId), call.number('pageCurrent'))
})
endpoint('friendListForId', (call) =>
  answer(({ creId }) => creId === call.number('userId'), call.number('pageCurrent')),
)

endpoint('friendsave', (call) => {
  const [content, imgUrl] = [call.text('content'), call.text('imgUrl')]
  if (!content && !imgUrl) refuse('请输入内容')
  posts.add({ creId: personOf(call.text('creId')).id, creTime: stamp(), content, imgUrl, addr: call.text('addr') })
  return ok()
})

endpoint('quanUpdate', (call) => {
  const post = postOf(call.text('friendQuanId'))
  if (post.creId !== call.number('creId')) refuse('只能删除自己的动态')
  said.forget(post.id)
  posts.remove(post.id)
  return ok()
})

const postOf = (id: string) => posts.get(id) ?? gone('该动态已删除')

/** `flag` 1 is about a like, 0 about a comment. */
const isLike = (call: Call<'flag'>) => call.text('flag') === '1'

endpoint('disscussUpdate', (call) => {
  const { id } = postOf(call.text('fiendQuanId'))
  if (isLike(call)) said.like(id, call.text('userId'), true)
  else said.comment(id, call.text('userId'), call.text('content'))
  return ok()
})

/** A comment is named by its writer and its time. */
endpoint('delDiscuss', (call) => {
  const { id } = postOf(call.text('fiendQuanId'))
  const userId = call.number('userId')
  if (isLike(call)) said.like(id, userId, false)
  else {
    const comment = said
      .comments(id)
      .findLast((other) => other.userId === userId && other.time === call.text('creTime'))
    said.removeComment(comment?.id ?? 0, userId)
  }
  return ok()
})

endpoint('circleList', (call) => {
  const own = circlesOf(personOf(call.text('userId')).id)
  const found = findCirclePosts(own.map(({ id }) => id))
  const { rows, page } = pageOf(found, call.number('pageNumber'))
  return ok({
    toplist: own.map(({ id, name, img }) => ({ id, name, img: call.withAddresses(img) })),
    contentList: rows.map((post) => circlePostRecord(post, call)),
    page,
  })
})
