import { clearCredentials, readCredential, removeCredential, writeCredential } from '@/platform/credentials'
import { readStore, writeStore } from '@/platform/store'
import type { ServerUserRecord } from './currentUser'
import { type Id, sameId } from './people'

/** An account that has signed in on this phone. Its password lies in the protected store, never here. */
export interface LoginHistoryEntry {
  id: Id
  /** Picture path below the admin server's address. */
  avatar: string
  account: string
  company: string
  /** WeChat id bound to the account; null, missing and empty all mean none. */
  weixinid: string | null | undefined
}

const key = 'userhistoryvalue'
const passwordKey = (id: Id) => `password.${id}`

export function loginHistory(): LoginHistoryEntry[] {
  return readStore<LoginHistoryEntry[]>(key) || []
}

/** Notes a sign-in: an account that is known keeps its place. */
export async function rememberSignIn(user: ServerUserRecord, account: string, password: string): Promise<void> {
  const entry = { id: user.id, avatar: user.avatar, account, company: user.companyname, weixinid: user.wxid }
  const list = loginHistory()
  const at = list.findIndex((other) => sameId(other.id, user.id))
  writeStore(key, at < 0 ? [...list, entry] : list.with(at, entry))
  await keepPassword(user.id, password)
}

export function historyPassword(id: Id): Promise<string | undefined> {
  return readCredential(passwordKey(id))
}

/** An empty password (a sign-in by WeChat) leaves none behind. */
async function keepPassword(id: Id, password: string): Promise<void> {
  await (password ? writeCredential(passwordKey(id), password) : removeCredential(passwordKey(id)))
}

/** Follows a change of password, so that the change of account still works; unknown accounts stay unknown. */
export async function rememberPassword(ids: readonly Id[], password: string): Promise<void> {
  const known = loginHistory().filter((entry) => ids.some((id) => sameId(entry.id, id)))
  await Promise.all(known.map((entry) => keepPassword(entry.id, password)))
}

/** Follows a new picture, which takes the old one's place on the server. */
export function rememberPicture(id: Id, avatar: string): void {
  rememberAccounts(loginHistory().map((entry) => (sameId(entry.id, id) ? { ...entry, avatar } : entry)))
}

/** Remembers a list of accounts in the place of the last one. Their passwords stay as they are. */
export function rememberAccounts(accounts: readonly LoginHistoryEntry[]): void {
  writeStore(key, accounts)
}

export async function forgetAccount(id: Id): Promise<void> {
  writeStore(
    key,
    loginHistory().filter((entry) => !sameId(entry.id, id)),
  )
  await removeCredential(passwordKey(id))
}

export const forgetAllPasswords = clearCredentials
