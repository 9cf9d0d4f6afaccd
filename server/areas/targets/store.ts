import { records } from '../../core/index.ts'

export interface Target {
  /** Who published it, who is responsible for it and who only gets a copy. */
  creId: number
  userId: number
  copies: number[]
  name: string
  content: string
  /** 0 a month's target, 1 a quarter's, 2 a year's. */
  type: number
  /** Such as "2026-05", "2026年第三季度" or "2026". */
  period: string
  /** 0 low to 2 high. */
  priority: number
  /** Public addresses of its pictures, joined by ",". */
  imgUrl: string
  /** 1 when it is done. */
  progess: 0 | 1
  time: string
}

export interface Plan {
  target: number
  userId: number
  title: string
  content: string
  imgUrl: string
  flag: number
}

export const targets = records<Target>('targets')
export const plans = records<Plan>('targetPlans')
