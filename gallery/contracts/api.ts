import { Right } from '@/pages/service/areaRights'
import { pagedAnswers } from '@/pages/service/pagedEndpoint'
import type { Id } from '@/pages/service/people'
import type { RecordStore } from '@/pages/service/recordForm'
import * as server from './server'
import type { Contract, ContractFields } from './types'

// The gallery plays its server itself. An area names its endpoints here instead: `pagedEndpoint('contractList', …)` and
// `ask('contractDetial', { id })`, and declares in types.ts what they are sent and answer, as pages/application/report does.
// A right that the role menu keeps is an `areaRight`.
export const manageContracts = new Right('您没有合同管理权限', server.mayManage)

export const contracts = pagedAnswers<Contract, unknown>(server.list, {
  page: 'pageCurrent',
  pages: 'result.page.pages',
  rows: 'result.contractList',
})
export const contract = (id: Id | undefined) => server.detail(id)
/** How its form reads and stores a contract, and finds a new one whose answer got lost. */
export const contractStore: RecordStore<ContractFields, Contract> = {
  read: contract,
  add: (fields) => server.save(undefined, fields),
  change: server.save,
  listed: { rows: ({ name }) => contracts(0, { condition: name }), shows: (row) => row },
}
export const removeContract = (id: Id | undefined) => server.remove(id)
