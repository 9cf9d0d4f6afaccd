import type { CallMedia } from '@/platform/calls'
import type { ChosenPerson, Id } from '@/pages/service/people'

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

export interface GroupMember {
  userId: Id
  userName: string
  /** Path of the picture on the admin server. */
  avatar: string
}

/** The colleague whom a chat is with. */
export interface ChatPartner {
  targetId: Id
  targetName: string
  /** Address of the picture. */
  targetAvatar?: string
}

/** A group as the server has made or changed it, with the paths of its members' pictures. */
interface Group {
  groupId: Id
  userList: string[] | undefined
}

declare module '@/pages/service/endpoints' {
  interface Endpoints {
    imselectSignNoticeList: {
      sent: { userId: Id; pageCurrent: number }
      result: { noticeList: { chatList: ChatListRecord[] | undefined } | undefined }
    }
    deleteGroupReids: { sent: { userId: Id; id: Id }; result: object }
    /** Page 0 holds the newest messages; within a page they come oldest first. */
    imChatgetMsgChatList: {
      sent: { userId: Id; otherUserId: Id; pageCurrent: number }
      result: { noticeList: { msgList: ServerChatMessage[] | undefined } | undefined }
    }
    imChatSave: { sent: ServerChatMessage; result: { id: Id | undefined } }
    /** `allList` is the JSON of a list of `ChatListRecord`. */
    imGroupChatSaveINIt: { sent: { userId: Id; allList: string }; result: object }
    /** Empty texts change nothing. */
    imsUpdateChatList: {
      sent: { userId: Id; id: Id; unReadCount: number; avatar: string; content: string; msgtype: string; time: string }
      result: object
    }

    /**
     * Makes a group or changes its members, whose ids `userId` joins by commas. `flag` 1 with an application but without
     * `groupId` finds or makes the application's one group.
     */
    imsCreatGroupList: {
      sent: { applytypeId: Id; groupName: string; userId: Id; groupId: Id; creId: Id; flag: 0 | 1 }
      result: { ret: Group | undefined }
    }
    groupListForUserId: { sent: { id: Id }; result: { ret: { useList: GroupMember[] | undefined } | undefined } }
    groupUpdateFriend: { sent: { groupId: Id; userIdList: string }; result: object }
    /** Renames the group. */
    groupUpdateFriendAll: {
      sent: { groupId: Id; creId: Id; userIdList: string; userNameList: string }
      result: { groupId: Id }
    }
  }
}

declare module '@/platform/events' {
  interface AppEvents {
    /** The user has changed a group: its members, and with them its name and picture. */
    'com.vexo.groupChanged': { id: Id; name: string; avatar: string }
  }
}

/** Whom a complaint is about: a colleague or a group. */
export type Complained = { heid?: Id; hename?: string }

declare module '@/platform/window/types' {
  interface PageValues {
    'pages/news/chatroom': { username: ChatPartner }
    /** The information about a chat with one colleague. */
    'pages/news/chatroom_xianqin': { heid: Id; hename: string; heface: string }
    'pages/news/chatroom_complain': Complained
    'pages/news/chatroom_complain_m': Complained & { reason: string }
    'pages/news/tousu_home': Complained
    'pages/news/tousudetail': Complained & { reason: string }
    /** A group by its id, or the group of an approval application by the application's. */
    'pages/news/chatroomall': { chromalltitle: string; targetId?: Id; targetAvatar?: string; applytypeId?: Id }
    'pages/news/chatroomall_set': { groupId: Id; chromalltitle: string; applytypeId: Id }
    /** Without a group, the chosen people make a new one. */
    'pages/news/group_chat_people': { groupId?: Id }
    'pages/news/chatroom_addpeople': { groupId: Id; chromalltitle: string; applytypeId: Id }
    /** A call that the user places, with `targetId` and `callSelect`, or has taken. */
    'pages/news/room': {
      type: CallMedia
      userName: string
      userHead: string
      targetId?: Id
      callSelect?: 'single'
      userId?: Id
    }
    'pages/news/invite': { userid: Id; mediaType: CallMedia }
    'pages/news/chatroom_setpeople': { userList: ChosenPerson[]; groupId?: Id; id?: Id }
    'pages/news/group_chatall_old': { chromalltitle: string; targetId: Id }
    'pages/news/gengxin': { title: string; content: string; Url: string }
  }
}
