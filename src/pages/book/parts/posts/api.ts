/*
 * Reads and changes posts, the likes and comments on them, and the news of the user's circles.
 * Posts pass from the paged endpoints through `living`, which fills in missing reaction lists and
 * makes each post reactive before a caller gets it. The stores pair a request that adds something
 * with a way to list what is already there; for comments that means finding the post again among
 * its author's.
 */
import { shallowReactive } from 'vue'
import { createCircle } from '@/pages/quanzih5/api'
import type { NewCircle } from '@/pages/quanzih5/types'
import { currentUser } from '@/pages/service/currentUser'
import { formatDate } from '@/pages/service/dates'
import { findRow, pagedEndpoint } from '@/pages/service/pagedEndpoint'
import type { ListPage } from '@/pages/service/pagedList'
import { type Id, sameId } from '@/pages/service/people'
import { ask, onlyZero } from '@/pages/service/request'
import type { Addition } from '@/pages/service/storeOnce'
import { written } from '@/pages/service/texts'
import type { CircleEntry, FriendPostFields, FriendPostRecord } from './types'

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
      zanFriendList: post.zanFriendList ?? [],
      discussFriendList: post.discussFriendList ?? [],
    }),
  ),
})

/**
 * The time is taken anew for each page that is asked for.
 */
export const colleaguesPosts = async (page: number) =>
  living(await allPosts(page, { userId: me(), creTime: formatDate(new Date(), 'yyyy-MM-dd hh:mm:ss') }))
export const memberPosts = async (page: number, userId: Id) => living(await postsOf(page, { userId }))

/** A post as it is now, which stands among its author's; nothing once it is deleted. */
export const post = ({ id, creId }: FriendPostRecord) =>
  findRow(
    (page) => memberPosts(page, creId),
    (other) => sameId(other.id, id),
  )

export const postStore: Addition<FriendPostFields, FriendPostRecord> = {
  add: (fields) => ask('friendsave', { ...fields, creId: me() }, { accept: onlyZero, refused: '发表失败' }),
  listed: {
    // Only page 0 of the user's own posts is looked at.
    rows: () => memberPosts(0, me()),
    // A stored post holds its addresses as one text, while the fields hold a list; splitting "a,b"
    // into two entries gives both the same shape.
    shows: ({ content, imgUrl, addr }) => ({ content, addr, imgUrl: written(imgUrl).split(',') }),
  },
}
export const removePost = (friendQuanId: Id) =>
  ask(
    'quanUpdate',
    { friendQuanId, imgUrl: '', addr: '', content: '', flag: 1, creId: me() },
    { accept: onlyZero, refused: '网络错误' },
  )

/**
 * Likes and comments share this endpoint: flag 1 with an empty text is a like.
 */
export const like = (fiendQuanId: Id) =>
  ask('disscussUpdate', { fiendQuanId, userId: me(), flag: 1, content: '' }, { accept: onlyZero, refused: '点赞失败' })
/**
 * A like needs no time to be found, whereas `removeComment` has to say which of the user's
 * comments it means.
 */
export const takeLikeBack = (fiendQuanId: Id) => ask('delDiscuss', { fiendQuanId, userId: me(), flag: 1, creTime: '' })

/** The user's own comments on a post, which the server knows by their time. */
const ownComments = (post: FriendPostRecord | undefined) =>
  post?.discussFriendList
    .filter(({ userId }) => sameId(userId, me()))
    .map(({ creTime, content }) => ({ id: creTime, content }))

/**
 * A single reaction from `ownReaction`, with its empty time, is enough for `atHand` to give
 * undefined.
 */
export const commentStore = (to: FriendPostRecord): Addition<{ content: string }, { content: string }> => ({
  add: ({ content }) =>
    ask(
      'disscussUpdate',
      { fiendQuanId: to.id, userId: me(), flag: 0, content },
      { accept: onlyZero, refused: '评论失败' },
    ),
  listed: {
    // If the post is gone, this gives undefined and not an empty list.
    rows: async () => ownComments(await post(to)),
    // One that was only just written has no time yet.
    atHand: () => (to.discussFriendList.every(({ creTime }) => creTime) ? ownComments(to) : undefined),
    shows: ({ content }) => ({ content }),
  },
})
export const removeComment = (fiendQuanId: Id, creTime: string) =>
  ask('delDiscuss', { fiendQuanId, userId: me(), flag: 0, creTime })

/**
 * This endpoint counts its pages in `pageNumber`, unlike the posts with their `pageCurrent`.
 */
const circleFeed = pagedEndpoint('circleList', {
  page: 'pageNumber',
  pages: 'result.page.pages',
  rows: 'result.contentList',
  lastIsCount: true,
})
/** What is new in the user's circles; each page also brings the circles themselves. */
export const circleNews = (page: number) =>
  circleFeed(page, { userId: me(), startScholl: '', school: '', trade: '', creTime: '' })

/**
 * The circles come beside the rows of the news, not among them, so they are read from the whole
 * answer to page 0.
 */
export const circleStore: Addition<NewCircle, CircleEntry> = {
  add: createCircle,
  listed: { rows: async () => (await circleNews(0)).whole.result?.toplist, shows: ({ name, img }) => ({ name, img }) },
}
