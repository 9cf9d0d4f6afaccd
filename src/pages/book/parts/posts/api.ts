import { shallowReactive } from 'vue'
import { currentUser } from '@/pages/service/currentUser'
import { formatDate } from '@/pages/service/dates'
import { pagedEndpoint } from '@/pages/service/pagedEndpoint'
import type { ListPage } from '@/pages/service/pagedList'
import type { Id } from '@/pages/service/people'
import { ask, onlyZero } from '@/pages/service/request'
import type { FriendPostRecord } from './types'

const me = () => currentUser().user_id

const postWords = {
  page: 'pageCurrent',
  pages: 'result.page.pages',
  rows: 'result.friendList',
  lastIsCount: true,
} as const
const allPosts = pagedEndpoint('friendList', postWords)
const postsOf = pagedEndpoint('friendListForId', postWords)

/** Posts keep up with what the user says to them. */
const living = (page: Awaited<ReturnType<typeof allPosts>>): ListPage<FriendPostRecord> => ({
  ...page,
  rows: page.rows?.map((post) =>
    shallowReactive({
      ...post,
      zanFriendList: post.zanFriendList || [],
      discussFriendList: post.discussFriendList || [],
    }),
  ),
})

export const colleaguesPosts = async (page: number) =>
  living(await allPosts(page, { userId: me(), creTime: formatDate(new Date(), 'yyyy-MM-dd hh:mm:ss') }))
export const memberPosts = async (page: number, userId: Id) => living(await postsOf(page, { userId }))

export const publish = (post: { content: string; imgUrl: readonly string[]; addr: string }) =>
  ask('friendsave', { ...post, creId: me() }, { accept: onlyZero, refused: '发表失败' })
export const removePost = (friendQuanId: Id) =>
  ask(
    'quanUpdate',
    { friendQuanId, imgUrl: '', addr: '', content: '', flag: 1, creId: me() },
    { accept: onlyZero, refused: '网络错误' },
  )

export const like = (fiendQuanId: Id) =>
  ask('disscussUpdate', { fiendQuanId, userId: me(), flag: 1, content: '' }, { accept: onlyZero, refused: '点赞失败' })
export const takeLikeBack = (fiendQuanId: Id) => ask('delDiscuss', { fiendQuanId, userId: me(), flag: 1, creTime: '' })
export const comment = (fiendQuanId: Id, content: string) =>
  ask('disscussUpdate', { fiendQuanId, userId: me(), flag: 0, content }, { accept: onlyZero, refused: '评论失败' })
export const removeComment = (fiendQuanId: Id, creTime: string) =>
  ask('delDiscuss', { fiendQuanId, userId: me(), flag: 0, creTime })

const circleFeed = pagedEndpoint('circleList', {
  page: 'pageNumber',
  pages: 'result.page.pages',
  rows: 'result.contentList',
  lastIsCount: true,
})
/** What is new in the user's circles; each page also brings the circles themselves. */
export const circleNews = (page: number) =>
  circleFeed(page, { userId: me(), startScholl: '', school: '', trade: '', creTime: '' })
