import { today } from '@/pages/service/dates'
import type { ProjectRecord } from '@/pages/service/projects'
import type { ContractFields, ContractFlag, ContractFormState } from '../types'

/** The form of a contract, or of a new one. */
export function formState(
  flag: ContractFlag,
  contract?: ContractFields,
  project?: Pick<ProjectRecord, 'id' | 'projectName'>,
): ContractFormState {
  return {
    projectId: project?.id ?? '',
    projectname: project?.projectName ?? '',
    Contractnumber: contract?.number ?? '',
    Contractname: contract?.name ?? '',
    Contractleader: contract?.leader ?? '',
    Contractmoney: contract?.money ?? '',
    Contractjia: contract?.oneUser ?? '',
    ContractjiaUser: contract?.onePhone ?? '',
    Contractyi: contract?.twoUser ?? '',
    ContractyiUser: contract?.twoPhone ?? '',
    gourutime: contract ? (contract.signTime ?? '') : today(),
    importRule: contract?.importRule ?? '',
    remark: contract?.remark ?? '',
    imgUrl: contract?.url ? contract.url.split(',') : [],
    flag,
    showupdate: Boolean(contract),
  }
}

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
