import { currentUser } from '@/pages/service/currentUser'
import { pagedEndpoint } from '@/pages/service/pagedEndpoint'
import type { Id } from '@/pages/service/people'
import type { RecordStore } from '@/pages/service/recordForm'
import { ask, Gone, request } from '@/pages/service/request'
import { contractFields, inForm } from './parts/formState'
import type { ContractFlag, ContractFormState, ContractRecord } from './types'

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
  if (!ContractDetial?.[0]) throw new Gone('该合同不存在')
  return { contract: ContractDetial[0], project: ContractProject?.[0] }
}

/** Clauses of any length travel in the address, which not every server takes. */
const tooLong = '内容过长，请精简重要条款或备注'
const options = { failed: { 414: tooLong, 431: tooLong } }

const sent = (form: ContractFormState, flag: ContractFlag) => {
  const { com_Id: comid, user_id: userId } = currentUser()
  return { ...contractFields(form), flag, comid, userId }
}

const inFormById = async (id: Id) => {
  const { contract: found, project } = await contract(id)
  return inForm(found, project)
}
export const contractStore = (flag: ContractFlag): RecordStore<ContractFormState, ContractRecord> => ({
  read: inFormById,
  add: (form) => request('saveContract', sent(form, flag), options),
  change: (contractid, form) => request('updateContract', { ...sent(form, flag), code: 0, contractid }, options),
  listed: { rows: ({ Contractname }) => contracts(0, flag, Contractname), shows: ({ id }) => inFormById(id) },
})
export const removeContract = (contractid: Id, flag: ContractFlag, form: ContractFormState) =>
  request('updateContract', { ...sent(form, flag), code: 1, contractid }, options)
