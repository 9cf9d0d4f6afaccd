import { currentUser } from '@/pages/service/currentUser'
import type { Id } from '@/pages/service/people'
import { ask, Gone } from '@/pages/service/request'

export const providers = async (pid: Id, addr: string) =>
  (await ask('serverMenueList', { pid, addr }))?.serverMenueDetial

export async function provider(id: Id) {
  const { flag, serverMenueDetial } = (await ask('serverMenueDetial', { id, userId: currentUser().user_id })) ?? {}
  const [found] = serverMenueDetial ?? []
  if (!found) throw new Gone('没有找到该服务商')
  return { ...found, isFriend: Number(flag ?? 0) !== 0 }
}

export { addFriend } from '@/pages/book/api'
export const searchCompanies = (condition: string) => ask('companysearch', { condition })
