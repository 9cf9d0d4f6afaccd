import { currentUser } from '@/pages/service/currentUser'
import { findRow } from '@/pages/service/pagedEndpoint'
import { type Id, sameId } from '@/pages/service/people'
import { askOfficial, Gone, saysDone } from '@/pages/service/request'
import type { Addition } from '@/pages/service/storeOnce'
import type { ArticleComment, FeedType } from './types'

/** As a text: in JSON some servers tell it from a number. */
const me = () => ({ userId: String(currentUser().user_id) })
const signed = () => ({ ...me(), userName: currentUser().user_name, headImg: currentUser().user_avatar })
const paged = (index: number) => ({ ...me(), pageNum: index + 1, pageSize: 5 })

export const home = () => askOfficial('getHome')
export const token = () => askOfficial('getUserToken', me())
export const articles = async (index: number, type: FeedType) => ({
  rows: (await askOfficial('getHomePageArticle', { ...paged(index), type }))?.modelItemList,
})
export const search = async (name: string) =>
  (await askOfficial('getHomeSearch', { ...me(), name }))?.getHomeSearchModels

export const followed = async (index: number) => ({
  rows: (await askOfficial('getFollowList', paged(index)))?.accountItems,
})
export async function account(id: Id) {
  const { account, modelItemList } = (await askOfficial('getAccountInfo', { ...me(), id })) ?? {}
  if (!account) throw new Gone('该公众号不存在')
  return { account, articles: modelItemList ?? [] }
}
/** Follows the account, or ends it. */
export const follow = (accountId: Id) => askOfficial('addFollow', { ...signed(), accountId })

export async function article(id: Id) {
  const { articleModelItem, voteTopicResponseList } = (await askOfficial('getArticleInfo', { ...me(), id })) ?? {}
  if (!articleModelItem) throw new Gone('该文章不存在')
  return { article: articleModelItem, votes: voteTopicResponseList ?? [] }
}
export const countReader = (articleId: Id) => askOfficial('addArticleViews', { articleId })
export const vote = (voteTopicId: Id, voteOptionId: Id) =>
  askOfficial('addUserVote', { ...me(), voteTopicId, voteOptionId }, { accept: saysDone })

/** Gives or takes back a like: of an article (1) or of a comment (2). */
export const like = (referenceId: Id, type: 1 | 2) =>
  askOfficial('userFabulous', { ...me(), referenceId, type }, { accept: saysDone })

export const comments = async (index: number, id: Id) => ({
  rows: (await askOfficial('getArticleDiscussList', { ...paged(index), id }))?.modelList,
})
export const comment = (articleId: Id, id: Id) =>
  findRow(
    (index) => comments(index, articleId),
    (one) => sameId(one.id, id),
  )
export const commentStore = (articleId: Id): Addition<{ content: string }, ArticleComment> => ({
  add: ({ content }) =>
    askOfficial('addArticleEvaluate', {
      ...signed(),
      articleId,
      content,
      evaluateId: '',
      replyType: '',
      type: 1,
      dataType: 'Integer',
    }),
  listed: {
    rows: () => comments(0, articleId),
    own: ({ userName }) => userName === currentUser().user_name,
    shows: ({ content }) => ({ content }),
  },
})

export const menu = async (accountId: Id) => (await askOfficial('getAppMenu', { accountId }))?.menuItemList
/** Has the account send what stands behind an entry of its menu. */
export const askForContent = (id: Id) => askOfficial('getMessageContent', { id, userRYId: me().userId })
/** The account's id in the messaging engine. */
export async function messagingId(accountId: Id): Promise<string> {
  const id = (await askOfficial('getRongToken', { accountId }))?.rongYunId
  if (!id) throw new Gone('该公众号暂时无法对话')
  return String(id)
}
