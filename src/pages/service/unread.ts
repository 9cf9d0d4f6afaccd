import type { Id } from './people'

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

declare module './endpoints' {
  interface Endpoints {
    /** `state` 4: the user has left the company. */
    dailNotSeeCount: {
      sent: { userId: Id; type: 0 }
      result: { state: number | string; list: MessageCategoryEntry[] | undefined }
    }
  }
}
