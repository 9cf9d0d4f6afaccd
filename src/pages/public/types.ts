import type { Id } from '@/pages/service/people'

/** An official account as lists name it. */
export interface AccountEntry {
  id: Id
  nickname: string
  headImg: string
}

export interface AccountDetail extends Omit<AccountEntry, 'id'> {
  introduce: string
  /** 1: the user follows it. */
  isFollow: number
}

/** A picture at the top of the home. */
export interface Banner {
  /** Address of the picture. */
  url: string
  /** 1 opens the web page `link`, 2 the article `referenceId`; others open nothing. */
  jumpType: number
  link?: string
  referenceId?: Id
  /** Name of the article's account. */
  nickname?: string
}

interface Counts {
  visitNumber: number
  fabulousNumber: number
}

export interface ArticleEntry extends Counts {
  id: Id
  title: string
  introduce: string
  coverImg: string
  evaluateNumber: number
  nickname: string
  headImg: string
  /** "yyyy-MM-dd HH:mm:ss" */
  publishTime: string
}

export interface Article extends ArticleEntry {
  accountId: Id
  /** HTML */
  content: string
  /** 1: the user follows the account. */
  isFollow: number
  /** 1: the user likes the article, 2: not yet. */
  isFabulous: number
  /** 2: nobody can like it. */
  fabulous: number
  /** 1: it can be commented on. */
  comment: number
}

/** A vote within an article; each has one choice. */
export interface VoteTopic {
  id: Id
  title: string
  /** The deadline: a text, or milliseconds. */
  endTime: number | string
  /** 1: the user may vote, 2: has voted, or it is too late. */
  partake: number
  checkIds: Id[] | undefined
  voteOptionResponseList: { id: Id; name: string }[] | undefined
}

export interface ArticleComment {
  id: Id
  headImg: string
  userName: string
  content: string
  /** 1: the user likes it, 2: not yet. */
  isFabulous: number
  fabulousNumber: number
}

/** What a search finds: an account, or one of its articles. */
export interface SearchHit extends AccountEntry {
  articleModel?:
    (Counts & { id: Id; title: string; publishTime: number | string; commentNumber: number; coverImg: string }) | null
}

export interface AccountMenuEntry {
  name: string
  sort: number
  submenuItemList: AccountSubmenuEntry[] | undefined
}
export interface AccountSubmenuEntry {
  id: Id
  name: string
  /** 2: opens the web page `messageContent`; others have the account send something. */
  menuType: number
  messageContent?: string
}

/** The card of an article in a conversation. */
export interface ArticleCard {
  id: Id
  name: string
  introduction: string
  subName: string
  subImg: string
  lookNum: number
  zanNum: number
  msgNum: number
}

/** 3: articles of the accounts that the user follows, 1: the most read first, 2: the newest first. */
export type FeedType = 1 | 2 | 3

interface Paged {
  pageNum: number
  pageSize: number
  userId: Id
}
interface Follow {
  accountId: Id
  userId: Id
  userName: string
  headImg: string
}

declare module '@/pages/service/endpoints' {
  interface OfficialEndpoints {
    getHome: {
      sent: object
      data: { bannerModelList: Banner[] | undefined; accountModelList: AccountEntry[] | undefined }
    }
    getHomePageArticle: { sent: Paged & { type: FeedType }; data: { modelItemList: ArticleEntry[] | undefined } }
    getHomeSearch: { sent: { name: string; userId: Id }; data: { getHomeSearchModels: SearchHit[] | undefined } }
    getFollowList: { sent: Paged; data: { accountItems: AccountEntry[] | undefined } }
    getAccountInfo: {
      sent: { id: Id; userId: Id }
      data: { account: AccountDetail | undefined; modelItemList: ArticleEntry[] | undefined }
    }
    getAppMenu: { sent: { accountId: Id }; data: { menuItemList: AccountMenuEntry[] | undefined } }
    /** Has the account send what stands behind a menu entry. */
    getMessageContent: { sent: { id: Id; userRYId: Id }; data: object }
    /** Follows, or ends it. */
    addFollow: { sent: Follow; data: object }
    getArticleInfo: {
      sent: { id: Id; userId: Id }
      data: { articleModelItem: Article | undefined; voteTopicResponseList: VoteTopic[] | undefined }
    }
    getArticleDiscussList: { sent: Paged & { id: Id }; data: { modelList: ArticleComment[] | undefined } }
    /** Counts a reader. */
    addArticleViews: { sent: { articleId: Id }; data: object }
    addArticleEvaluate: {
      sent: Omit<Follow, 'accountId'> & {
        articleId: Id
        content: string
        evaluateId: ''
        replyType: ''
        type: 1
        dataType: 'Integer'
      }
      data: object
    }
    /** Gives or takes back a like: of an article (1) or of a comment (2). */
    userFabulous: { sent: { referenceId: Id; type: 1 | 2; userId: Id }; data: object }
    addUserVote: { sent: { userId: Id; voteOptionId: Id; voteTopicId: Id }; data: object }
    getUserToken: { sent: { userId: Id }; data: object }
    /** The account's id in the messaging engine. */
    getRongToken: { sent: { accountId: Id }; data: { rongYunId: string | undefined } }
  }
}

type Identity = { userId?: Id; userName?: string; userAvatar?: string }

declare module '@/platform/window/types' {
  interface PageValues {
    'pages/public/public_index': Identity
    'pages/public/public_newsList': Identity
    'pages/public/public_detail': { id: Id; name: string }
    'pages/public/public_news': { id: Id; name: string; publicheadimg: string }
    'pages/public/article_detail': { id: Id; name?: string | undefined }
    'pages/public/web_index': { url: string }
  }
}
