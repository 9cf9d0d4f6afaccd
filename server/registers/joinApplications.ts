import { records } from '../core/index.ts'

/** Somebody who wants to join a company, until its administrators have decided. */
export interface JoinApplication {
  comId: number
  name: string
  phone: string
  password: string
  /** Who applied with WeChat can sign in with it. */
  wxid?: string
}

export const joinApplications = records<JoinApplication>('joinApplications')
