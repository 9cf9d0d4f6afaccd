import type { DocumentEntry } from '@/pages/service/attachments'
import type { ChosenPerson, Id } from '@/pages/service/people'

/** The roles in a meeting, in the order of their codes, with the fields that hold their people. */
export const roles = [
  { label: '主\u00a0\u00a0持\u00a0\u00a0人', ids: 'hostId', names: 'hostName', written: 'hosts' },
  { label: '汇报人员', ids: 'reportId', names: 'reportName', written: 'reportors' },
  { label: '参会人员', ids: 'joinId', names: 'joinName', written: 'joinUsers' },
  { label: '记录人员', ids: 'writeId', names: 'writeName', written: 'writers' },
] as const
type Role = (typeof roles)[number]

/** What the form sends of the people: ids and names, each joined by commas in the same order. */
export type WrittenPeople = Record<Role['written'] | `${Role['written']}${'Name' | 'Avatar'}`, string>

interface MeetingTexts {
  title: string
  /** Where it takes place. */
  addr: string
  /** Such as "2026-3-5 09:30"; empty where nobody has set it. */
  beginTime: string
  endTime: string
}

/** What the form of a draft holds: the people by their role. */
export interface MeetingForm extends MeetingTexts, Record<Role['written'], ChosenPerson[]> {
  content: string
  /** Addresses of the pictures, joined by commas. */
  imgUrl: string
  otherUrl: DocumentEntry[]
}

/** A meeting as it is written. */
export interface MeetingFields extends MeetingTexts, WrittenPeople {
  content: string
  /** Addresses of the pictures, joined by commas. */
  imgUrl: string
  /** JSON text of the documents. */
  otherUrl: string
}

/** A meeting as its own page and the editor read it. */
export interface MeetingRecord extends MeetingTexts, Record<Role['ids' | 'names'], string | undefined> {
  id: Id
  content: string
  imgUrl: string | undefined
  otherUrl: string | undefined
  /** Other than 0: the user may issue the results. */
  code: number
  /** Above 0 once the results are issued. */
  codeA: number
  /** 0 while the user still has to sign. */
  signFlag: number
  mettingResult: string | undefined
  mettingResultImg: string | undefined
  mettingResultUrl: string | undefined
  /** Signatures and names of those who have signed, each joined by commas. */
  groupImg: string | undefined
  groupName: string | undefined
  /** Pictures and names of those who haven't. */
  groupAwatar: string | undefined
  groupNoName: string | undefined
}

export interface MeetingEntry extends MeetingTexts {
  id: Id
  hostName: string
  /** Who created it. */
  name: string
  avatar: string
  /** 0 while the user hasn't signed, 1 afterwards. */
  code: number
  /** Handed on to the meeting's own page; 0 until the user has opened it. */
  rcode: number
  /** Of the user's own meetings: 0 draft, 1 published. */
  codev?: number
}

export const isDraft = ({ codev }: MeetingEntry) => Number(codev) === 0

interface List {
  sent: { userId: Id; pageNumber: number }
  result: { meetList: MeetingEntry[] | undefined; page: { pages: number } | undefined }
}

declare module '@/pages/service/endpoints' {
  interface Endpoints {
    meetListForMe: List
    meetListForMeSend: List
    meetDetial: {
      sent: { meetDetialId: Id; userId: Id; code: Id }
      result: { meetList: MeetingRecord[] | undefined }
    }
    meetsave: { sent: MeetingFields & { creId: Id }; result: object }
    meetupdateMeet: {
      sent: MeetingFields & { id: Id; creId: Id; code: '0'; deleted: 0 | 1 }
      result: { id: Id | undefined }
    }
    meetupdateMeetCode: { sent: { meetingId: Id; code: '1' }; result: object }
    ensureMeet: {
      sent: { meetingId: Id; mettingResult: string; mettingResultImg: string; mettingResultUrl: string }
      result: object
    }
    saveSignMeeter: { sent: { signMeeters: Id; meetingId: Id; imgurl: string }; result: object }
  }
}

declare module '@/platform/window/types' {
  interface PageValues {
    /** `code` is the list entry's `rcode`. */
    'pages/application/meeting/meetingDetail': { id: Id; code?: Id }
    'pages/application/meeting/meetingDetailEdit': { id: Id; code?: Id }
  }
}
