import { parkedForm } from '@/pages/service/parkedForm'
import type { Id } from '@/pages/service/people'
import type { ProjectRecord } from '@/pages/service/projects'

/** 0 purchases, 1 sales. */
export type ContractFlag = 0 | 1

/** A contract as its form fills it in. */
export interface ContractFields {
  projectId: Id
  number: string
  name: string
  leader: string
  /** In 10,000 yuan, as typed. */
  money: string
  oneUser: string
  /** Who is in charge at party A, as typed. */
  onePhone: string
  twoUser: string
  twoPhone: string
  signTime: string
  importRule: string
  remark: string
  /** Addresses of pictures, joined by ",". */
  url: string
}
export type ContractRecord = ContractFields & { id: Id }

/** The form while the user chooses a project on another page. */
export interface ContractFormState {
  projectId: Id
  projectname: string
  Contractnumber: string
  Contractname: string
  Contractleader: string
  Contractmoney: string
  Contractjia: string
  ContractjiaUser: string
  Contractyi: string
  ContractyiUser: string
  gourutime: string
  importRule: string
  remark: string
  imgUrl: string[]
  flag?: ContractFlag
  /** An existing contract is changed. */
  showupdate?: boolean
}
export const contractForm = parkedForm<ContractFormState>('Contractvalue')

type Written = ContractFields & { flag: ContractFlag; comid: Id; userId: Id }

declare module '@/pages/service/endpoints' {
  interface Endpoints {
    contractList: {
      sent: { condition: string; comid: Id; flag: ContractFlag; pageCurrent: number }
      result: { taretList: { contractList: ContractRecord[] | undefined; page: { pages: number } } }
    }
    contractDetial: {
      sent: { contractDetialId: Id }
      result: {
        targetListDetail: {
          /** The one that was asked for. */
          ContractDetial: ContractRecord[] | undefined
          ContractProject: Pick<ProjectRecord, 'id' | 'projectName'>[] | undefined
        }
      }
    }
    saveContract: { sent: Written; result: object }
    /** `code` 0 changes, 1 deletes. */
    updateContract: { sent: Written & { code: 0 | 1; contractid: Id }; result: object }
  }
}

declare module '@/platform/window/types' {
  interface PageValues {
    'pages/application/contract/purchase_contract_detail': { contractid: Id }
    'pages/application/contract/sale_contract_detail': { contractid: Id }
    /** With a `contractid` the form changes that contract. */
    'pages/application/contract/purchase_contract_new': { contractid?: Id }
    'pages/application/contract/sale_contract_new': { contractid?: Id }
  }
}
