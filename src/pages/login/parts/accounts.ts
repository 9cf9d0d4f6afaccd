import { currentUser } from '@/pages/service/currentUser'
import { type LoginHistoryEntry, loginHistory } from '@/pages/service/loginHistory'
import { sameId } from '@/pages/service/people'
import { accountsOfWeChat } from '../api'

/** The accounts that the user may change to: those of their WeChat, then those that signed in here; theirs first. */
export async function loadAccounts(): Promise<LoginHistoryEntry[]> {
  const { user_id, wxid } = currentUser()
  const bound = wxid ? await accountsOfWeChat(wxid) : []
  const accounts: LoginHistoryEntry[] = bound.map(({ id, avatar, account, companyname, wxid }) => {
    return { id, avatar, account, company: companyname, weixinid: wxid }
  })
  for (const entry of loginHistory()) {
    if (!accounts.some((account) => sameId(account.id, entry.id))) accounts.push(entry)
  }
  const own = accounts.filter((account) => sameId(account.id, user_id))
  return [...own, ...accounts.filter((account) => !own.includes(account))]
}
