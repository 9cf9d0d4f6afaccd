import type { Id } from '@/pages/service/people'

/** One message of a chat, as the sender posts it and as a page of the history brings it. */
export interface ServerChatMessage {
  userId: Id
  /** 0 the asking user's own, 1 the other side's. */
  direction: number | string
  channelId: string
  text: string
  /** Milliseconds since 1970. */
  sendTime: number | string
  offLine: string
  pushOptions: string
  conversationType: number | string
  msgtype: number | string
  sentStatus: string
  groupReadReceiptInfo: string
  senderUserId: Id
  receivedTime: string
  receivedStatus: string
  /** The id under which the server keeps the message. */
  messageUId: Id
  /** The partner's user id, or the group's id. */
  targetId: Id
  /** Address of the picture, recording or document. */
  remote: string
  duration: string
  avatar: string
  userName: string
  sendUserName: string
  userIdAvatar: string
}

/** One entry of a user's chat list. */
export interface ChatListRecord {
  /** A `ConversationType`. */
  type?: number | string
  /** Of the last message, in milliseconds. */
  time: number | string
  username: string
  /** Address of the partner's picture; of a group its members' paths, joined by commas. */
  avatar: string
  /** Text of the last message. */
  content: string
  unReadCount: number | string
  msgtype: number | string
  otherText: string
  userId: Id
  /** The partner's user id, or the group's id. */
  id: Id
  usernameFace: string
  avatarFace: string
}

/** What waits in one business area, as the server counts it. */
export interface MessageCategoryEntry {
  type: number
  size: number | string
  title: string
  content: string
  /** Address of the icon. */
  img: string
  time: string
  /** Time of the latest item in milliseconds; may be missing. */
  timeLone?: number | string
  idValue: number | string
  /** The time by which categories are ordered; set on the phone. */
  sentTime?: number
}

/** A member of a group chat. */
export interface GroupMember {
  userId: Id
  userName: string
  /** Path of the picture on the admin server. */
  avatar: string
}
