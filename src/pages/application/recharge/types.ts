/*
 * Describes a membership plan and adds the `salaryBank` endpoint to the shared `Endpoints`, which
 * types the answer that `ask` gives.
 */
import type { Id } from '@/pages/service/people'

/** Prices are in yuan. */
export interface MembershipPlan {
  id: Id
  bankName: string
  moneyAll: number | string
  dayMoney: number | string
  monthMoney: number | string
  /** 1: no longer offered. */
  deleted: number | string
}

declare module '@/pages/service/endpoints' {
  interface Endpoints {
    salaryBank: { sent: object; result: { recruitmentList: MembershipPlan[] | undefined } }
  }
}
