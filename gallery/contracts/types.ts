/*
 * Describes a contract as its form, its pages and the played server exchange it, and tells the
 * window which values two of its pages take.
 */
import { chosenRecords, type ChosenRecord } from '@/pages/service/chosenRecords'
import type { ChosenPerson, Id } from '@/pages/service/people'

export interface Payment {
  amount: string
  date: string
}

/** A contract as its form fills it in. */
export interface ContractFields {
  name: string
  kind: number | ''
  signed: string
  leader: ChosenPerson | undefined
  phone: string
  customers: ChosenRecord[]
  payments: Payment[]
  imgUrl: string
  remark: string
}
export type Contract = ContractFields & { id: Id }

/**
 * The index is the stored value, 1 for 销售合同, so reordering these would rename the kinds of
 * existing contracts.
 */
export const contractKinds = ['采购合同', '销售合同', '服务合同'].map((text, value) => ({ text, value }))
export const chosenCustomers = chosenRecords('contractcustomers')

declare module '@/platform/window/types' {
  interface PageValues {
    'pages/contracts/detail': { id: Id }
    'pages/contracts/form': { id?: Id }
  }
}
