import { currentUser } from '@/pages/service/currentUser'
import { pagedEndpoint } from '@/pages/service/pagedEndpoint'
import type { Id } from '@/pages/service/people'
import { ask, Refusal, request } from '@/pages/service/request'
import type { ContractFields, ContractFlag } from './types'

const contractPage = pagedEndpoint('contractList', {
  page: 'pageCurrent',
  pages: 'result.taretList.page.pages',
  rows: 'result.taretList.contractList',
  lastIsCount: true,
})
export const contracts = (index: number, flag: ContractFlag, condition: string) =>
  contractPage(index, { condition, comid: currentUser().com_Id, flag })

/** A contract and its project, if it has one. */
export async function contract(contractDetialId: Id) {
  const { ContractDetial, ContractProject } =
    (await ask('contractDetial', { contractDetialId }))?.targetListDetail ?? {}
  if (!ContractDetial?.[0]) throw new Refusal('该合同不存在', 200, {})
  return { contract: ContractDetial[0], project: ContractProject?.[0] }
}

/** Clauses of any length travel in the address, which not every server takes. */
const tooLong = '内容过长，请精简重要条款或备注'
const options = { failed: { 414: tooLong, 431: tooLong } }

const written = (flag: ContractFlag, fields: ContractFields) => {
  const { com_Id: comid, user_id: userId } = currentUser()
  return { ...fields, flag, comid, userId }
}

/** Adds a contract, or changes the one with this id. */
export const saveContract = (contractid: Id | undefined, flag: ContractFlag, fields: ContractFields) =>
  contractid
    ? request('updateContract', { ...written(flag, fields), code: 0, contractid }, options)
    : request('saveContract', written(flag, fields), options)

export const removeContract = (contractid: Id, flag: ContractFlag, fields: ContractFields) =>
  request('updateContract', { ...written(flag, fields), code: 1, contractid }, options)
