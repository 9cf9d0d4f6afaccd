import { currentUser } from '@/pages/service/currentUser'
import type { Id } from '@/pages/service/people'
import { ask, onlyZero, request } from '@/pages/service/request'
import { storeOnServer } from '@/pages/service/upload'
import './types'

export { provePassword } from '@/pages/personal/api'

export async function slips() {
  const { user_id: userId, com_Id: comid } = currentUser()
  return (await ask('salaryList', { userId, comid }))?.supplierClassList
}

export const slip = (messageId: Id) =>
  ask('salaryDetial', { userId: currentUser().user_id, messageId }, { missing: '该工资条不存在' })

/** Confirms a payslip by the picture of a signature. */
export async function sign(salaryId: Id, picture: File): Promise<void> {
  const imgUrl = await storeOnServer(picture)
  const { user_id: userId } = currentUser()
  await request('salarySignEnsure', { userId, salaryId, imgUrl }, { accept: onlyZero, refused: '签名提交失败' })
}
