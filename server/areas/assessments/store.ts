import { records } from '../../core/index.ts'

/** A member's assessment of one month. */
export interface Assessment {
  userId: number
  month: string
  /** Between these days it is to be filled in. */
  beginTime: string
  endTime: string
  /** How the month's work went, and the owner's own grade; empty until they are sent. */
  content: string
  source: string
  submitTime: string
  /** Each with a grade and its reason; both empty until they are given. */
  reviewers: { userId: number; source: string; reason: string }[]
}

export const assessments = records<Assessment>('assessments')
