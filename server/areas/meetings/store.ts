/*
 * Holds meetings, signatures and readings as three tables and answers who belongs to a meeting and
 * what they may do. What a member has read or signed lives in rows of its own, found by meeting
 * and user id. The order of the four lists in roles carries their meaning, so all four must be
 * present, even when empty.
 */
import { people, type Person, records, type Stored } from '../../core/index.ts'

export interface Results {
  mettingResult: string
  mettingResultImg: string
  mettingResultUrl: string
}

export interface Meeting {
  creId: number
  title: string
  addr: string
  beginTime: string
  endTime: string
  content: string
  imgUrl: string
  otherUrl: string
  /** Hosts, reporters, attendees and recorders. */
  roles: number[][]
  /** When it was published; empty for a draft. */
  published: string
  results?: Results | undefined
}

export const meetings = records<Meeting>('meetings')
export const signatures = records<{ meetingId: number; userId: number; imgurl: string }>('meetingSignatures')
export const readings = records<{ meetingId: number; userId: number }>('meetingReadings')

/** Everybody in the four roles who still works here, each once. */
export function membersOf({ roles }: Meeting): Stored<Person>[] {
  // An id may stand in several roles and the Set keeps it once; an id without a person becomes []
  // and vanishes in flatMap.
  return [...new Set(roles.flat())].flatMap((id) => people.get(id) ?? []).filter(({ state }) => state !== 4)
}

export const takesPart = ({ roles }: Meeting, userId: number) => roles.some((ids) => ids.includes(userId))
/** Hosts and recorders say what came of a meeting. */
export const mayIssue = ({ roles }: Meeting, userId: number) => [...roles[0]!, ...roles[3]!].includes(userId)

export const hasSigned = (meetingId: number, userId: number) => signatures.count({ meetingId, userId }) > 0
export const hasRead = (meetingId: number, userId: number) => readings.count({ meetingId, userId }) > 0
/**
 * Marking twice adds no second row.
 */
export function markRead(meetingId: number, userId: number): void {
  if (!hasRead(meetingId, userId)) readings.add({ meetingId, userId })
}

/**
 * Reverses the order of the table; neither the meeting's date nor its publishing time is compared.
 */
const newestFirst = (match: (meeting: Stored<Meeting>) => boolean) => meetings.where(match).toReversed()
export const receivedBy = (userId: number) =>
  newestFirst((meeting) => Boolean(meeting.published) && takesPart(meeting, userId))
export const createdBy = (userId: number) => newestFirst(({ creId }) => creId === userId)
