/** Types of a message, in every kind of chat. */
export const MESSAGE_TYPE = { TEXT: 2, VOICE: 3, IMAGE: 4, FILE: 5 } as const
export type MessageType = (typeof MESSAGE_TYPE)[keyof typeof MESSAGE_TYPE]

export const ConversationType = { private: 1, group: 2 } as const
export type ConversationKind = (typeof ConversationType)[keyof typeof ConversationType]

/** Folder of the object storage for what is sent in chats. */
export const chatMessagesSrc = 'chatMessages/'

const labels: Record<number, string> = {
  [MESSAGE_TYPE.VOICE]: '[语音]',
  [MESSAGE_TYPE.IMAGE]: '[图片]',
  [MESSAGE_TYPE.FILE]: '[文件]',
}

/** The last message of a chat in one line. */
export const lastMessage = ({ msgtype, content }: { msgtype: number | string; content: string }) =>
  Number(msgtype) === MESSAGE_TYPE.TEXT ? content : (labels[Number(msgtype)] ?? '')
