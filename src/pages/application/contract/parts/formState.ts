import type { ProjectRecord } from '@/pages/service/projects'
import { entriesIn } from '@/pages/service/texts'
import type { ContractFields, ContractFormState } from '../types'

/** A stored contract as its form holds it. */
export const inForm = (
  contract: ContractFields,
  project: Pick<ProjectRecord, 'id' | 'projectName'> | undefined,
): ContractFormState => ({
  projectId: project?.id ?? '',
  projectname: project?.projectName ?? '',
  Contractnumber: contract.number,
  Contractname: contract.name,
  Contractleader: contract.leader,
  Contractmoney: contract.money,
  Contractjia: contract.oneUser,
  ContractjiaUser: contract.onePhone,
  Contractyi: contract.twoUser,
  ContractyiUser: contract.twoPhone,
  gourutime: contract.signTime,
  importRule: contract.importRule,
  remark: contract.remark,
  imgUrl: entriesIn(contract.url),
})

export const contractFields = (form: ContractFormState): ContractFields => ({
  projectId: form.projectId,
  number: form.Contractnumber,
  name: form.Contractname,
  leader: form.Contractleader,
  money: form.Contractmoney,
  oneUser: form.Contractjia,
  onePhone: form.ContractjiaUser,
  twoUser: form.Contractyi,
  twoPhone: form.ContractyiUser,
  signTime: form.gourutime,
  importRule: form.importRule,
  remark: form.remark,
  url: form.imgUrl.join(),
})
