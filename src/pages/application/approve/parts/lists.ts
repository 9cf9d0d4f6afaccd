import type { ListPage } from '@/pages/service/pagedList'
import { composed, written } from '@/pages/service/texts'
import * as api from '../api'
import type { ApprovalListRow, DetailValues } from '../types'

/** How the lists of applications differ. */
export interface ListKind {
  fetch: (filters: api.ListFilters, page: number) => Promise<ListPage<ApprovalListRow>>
  /** The applicant stands under another name in each list. */
  name: keyof ApprovalListRow
  avatar: keyof ApprovalListRow
  /** What a row says of the application's state; a finished one is grey, others are orange where it is coloured. */
  status?: (row: ApprovalListRow) => { text: string; coloured?: boolean }
  /** Filtered by day unless said otherwise. */
  byMonth?: boolean
  /** Brings the templates to filter by. */
  classes: typeof api.templateClasses
  empty: string
  /** What the detail page is opened with beside the application. */
  values: (row: ApprovalListRow) => DetailValues
}

const told = (row: ApprovalListRow) => ({ text: composed`状态：${row.shenPiUserName}`, coloured: true })
const fromHome = { needmoney: 8, chooseback: 1, needback: 1 }

export const listKinds = {
  waiting: {
    fetch: api.waitingForMe,
    name: 'name',
    avatar: 'avatar',
    classes: api.templateClasses,
    empty: '没有需要您审批的流程',
    values: ({ userId }) => ({ userId, back: 2, chooseback: 2, needback: 1 }),
  },
  handled: {
    fetch: api.handledByMe,
    name: 'creater',
    avatar: 'createrAvator',
    status: told,
    classes: api.templateClasses,
    empty: '您还没有审批过流程',
    values: () => ({ approvalType: '', ...fromHome }),
  },
  coming: {
    fetch: api.comingToMe,
    name: 'userIdName',
    avatar: 'avatar',
    status: told,
    classes: api.templateClasses,
    empty: '没有将由您审批的流程',
    values: () => fromHome,
  },
  copied: {
    fetch: api.copiedToMe,
    name: 'name',
    avatar: 'avatar',
    status: (row) => ({ text: written(row.shenPiUserName) }),
    byMonth: true,
    classes: api.copiedTemplateClasses,
    empty: '没有抄送给您的流程',
    values: () => ({ back: 1 }),
  },
  suspended: {
    fetch: api.suspendedByMe,
    name: 'userName',
    avatar: 'avatar',
    status: () => ({ text: '状态：正在挂起', coloured: true }),
    classes: api.templateClasses,
    empty: '没有挂起的流程',
    values: () => fromHome,
  },
} satisfies Record<string, ListKind>
