import { clearCredentials, readCredential, removeCredential, writeCredential } from '@/platform/credentials'
import { readStore, writeStore } from '@/platform/store'
import type { ServerUserRecord } from './currentUser'

/** An account that has signed in on this phone. Its password lies in the protected store, never here. */
export interface LoginHistoryEntry {
  id: number | string
  /** Picture path below the admin server's address. */
  avatar: string
  account: string
  company: string
  /** WeChat id bound to the account; null, missing and empty all mean none. */
  weixinid: string | null | undefined
}

const key = 'userhistoryvalue'
const passwordKey = (id: number | string) => `password.${id}`
const same = (one: number | string, other: number | string) => String(one) === String(other)

export function loginHistory(): LoginHistoryEntry[] {
  return readStore<LoginHistoryEntry[]>(key) || []
}

/** Notes a sign-in: an account that is known keeps its place. */
export async function rememberSignIn(user: ServerUserRecord, account: string, password: string): Promise<void> {
  const entry = { id: user.id, avatar: user.avatar, account, company: user.companyname, weixinid: user.wxid }
  const list = loginHistory()
  const at = list.findIndex((other) => same(other.id, user.id))
  writeStore(key, at < 0 ? [...list, entry] : list.with(at, entry))
  await keepPassword(user.id, password)
}

export function historyPassword(id: number | string): Promise<string | undefined> {
  return readCredential(passwordKey(id))
}

/** An empty password (a sign-in by WeChat) leaves none behind. */
export async function keepPassword(id: number | string, password: string): Promise<void> {
  await (password ? writeCredential(passwordKey(id), password) : removeCredential(passwordKey(id)))
}

/** Changes what is remembered of an account. */
export function updateHistory(id: number | string, change: Partial<LoginHistoryEntry>): void {
  writeStore(
    key,
    loginHistory().map((entry) => (same(entry.id, id) ? { ...entry, ...change } : entry)),
  )
}

export async function forgetAccount(id: number | string): Promise<void> {
  writeStore(
    key,
    loginHistory().filter((entry) => !same(entry.id, id)),
  )
  await removeCredential(passwordKey(id))
}

export const forgetAllPasswords = clearCredentials
