import type { CirclePostEntry } from '@/components/CirclePostRow.vue'
import type { Id } from '@/pages/service/people'

/** A like or a comment, which its time tells from the others of its writer. */
export interface PostReactionEntry {
  /** Id of the post. */
  fiendQuanId: Id
  /** "1" a like, "0" a comment. */
  flag: string | number
  deleted: string | number
  creTime: string
  avatar: string
  userName: string
  userId: Id
  /** Text of the comment. */
  content: string
}

export interface FriendPostRecord {
  id: Id
  creId: Id
  userName: string
  userAvatar: string
  /** Shown as it comes. */
  creTime: string
  content: string
  /** Addresses of the pictures, joined by ",". */
  imgUrl: string
  /** Name of the place. */
  addr: string
  zanFriendList: PostReactionEntry[]
  discussFriendList: PostReactionEntry[]
  other: string
  deleted: string | number
}

/** What its author writes. */
export interface FriendPostFields {
  content: string
  imgUrl: string[]
  addr: string
}

/** Lists may be missing where nobody has said anything. */
type SentPost = Omit<FriendPostRecord, 'zanFriendList' | 'discussFriendList'> & {
  zanFriendList: PostReactionEntry[] | undefined
  discussFriendList: PostReactionEntry[] | undefined
}

/** A community circle of the user. */
export interface CircleEntry {
  id: Id
  name: string
  img: string
}

/** What somebody has published in one of the user's circles. */
export interface CircleFeedEntry extends CirclePostEntry {
  id: Id
  /** 0 mutual help, 1 activity, 2 news, 3 album. */
  flag: number | string
}

interface PageCount {
  pages: number | string
}

declare module '@/pages/service/endpoints' {
  interface Endpoints {
    friendList: {
      sent: { userId: Id; pageCurrent: number; creTime: string }
      result: { friendList: SentPost[] | undefined; page: PageCount | undefined }
    }
    friendListForId: {
      sent: { userId: Id; pageCurrent: number }
      result: { friendList: SentPost[] | undefined; page: PageCount | undefined }
    }
    friendsave: { sent: FriendPostFields & { creId: Id }; result: object }
    /** `flag` 1 deletes the post and leaves its texts alone. */
    quanUpdate: {
      sent: { friendQuanId: Id; imgUrl: string; addr: string; content: string; flag: 1; creId: Id }
      result: object
    }
    disscussUpdate: { sent: { fiendQuanId: Id; userId: Id; flag: 0 | 1; content: string }; result: object }
    delDiscuss: { sent: { fiendQuanId: Id; userId: Id; flag: 0 | 1; creTime: string }; result: object }
    circleList: {
      sent: {
        userId: Id
        startScholl: string
        school: string
        trade: string
        creTime: string
        pageNumber: number
      }
      result: {
        toplist: CircleEntry[] | undefined
        contentList: CircleFeedEntry[] | undefined
        page: PageCount | undefined
      }
    }
  }
}

declare module '@/platform/window/types' {
  interface PageValues {
    /** `type` 0 begins with a text, 1 with pictures that are stored already. */
    'pages/book/writeFriendCircle': { type: 0 | 1; imgUrl?: readonly string[] }
  }
}
