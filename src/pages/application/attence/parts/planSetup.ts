import type { Id } from '@/pages/service/people'
import type { PlanPunchTimes, PunchCount } from '../types'

/** Somebody who need not punch, as the member list sends people. */
interface ExemptMember {
  id: Id
  name: string
  deptname?: string
  checked?: unknown
}

/** What the pages that set up a plan by departments hand on to one another. */
export interface PlanSetup extends PlanPunchTimes {
  flag: string
  rule: string
  work_date: string
  lat: string
  lng: string
  locationAddress: string
  /** Ids and names of the chosen departments, joined by ",". */
  depts: string
  depts_names: string
  check_user_list: ExemptMember[] | string
  old_dept_ids: string
  is_add: string
  /** The department whose members are shown. */
  checkdeptId: Id
}

/** The values to hand on: those received with what the page has changed. */
export function handOn(received: Partial<PlanSetup>, change: Partial<PlanSetup> = {}): Partial<PlanSetup> {
  const { checkdeptId: _, ...kept } = received
  return { ...kept, ...change, flag: '2' }
}

/** The exempt members after a department's choice: its own are replaced, those of others stay before them. */
export function replaceMembers(
  all: readonly ExemptMember[],
  department: readonly ExemptMember[],
  chosen: readonly Id[],
): ExemptMember[] {
  const own = new Set(department.map(({ id }) => String(id)))
  const ticked = new Set(chosen.map(String))
  return [
    ...all.filter(({ id }) => !own.has(String(id))),
    ...department.filter(({ id }) => ticked.has(String(id))).map((member) => ({ ...member, checked: true })),
  ]
}

export const punchCount = (rule: string | undefined): PunchCount => (Number(rule) === 1 ? 1 : 2)
