import { forgetDocuments } from '@/platform/documents'
import { endPush } from '@/platform/push'
import { forgetSplash } from '@/platform/splash'
import { onStoredElsewhere, readStore, removeStored, storedKeys, writeStore } from '@/platform/store'
import { pageInFront, reLaunch } from '@/platform/window'
import { changeUser } from './changeUser'
import {
  currentUser,
  type CurrentUserRecord,
  getUserStorageSync,
  isSignedIn,
  readUser,
  type ServerUserRecord,
  setUserStorage,
  takeOverUser,
} from './currentUser'
import { forgetAllPasswords, rememberSignIn } from './loginHistory'
import { listenForMessages } from './pushMessages'
import type { Id } from './people'
import { Refusal } from './request'
import { tellPhone } from './updates'

/** Keys that outlast a change of user; all others belong to the one who left them. */
const kept = /^(userhistoryvalue|lastUser|homelist.*|.*_member|tappedNotices)$/

/**
 * Begins the session of the user whom a sign-in or a change of account has brought, and opens the message tab. What was
 * typed is remembered for later changes of account; the password is empty for a sign-in by WeChat or Apple.
 */
export async function beginSession(
  user: ServerUserRecord | undefined,
  typed?: { account: string; password: string },
): Promise<void> {
  // An answer without a person would else count as signed in, as nobody.
  if (!user?.id) throw new Refusal('人员信息错误，请联系管理员', 200)
  // Before the user changes: a phone's protected store takes its time.
  if (typed) await rememberSignIn(user, typed.account, typed.password)
  void changeUser(() => adopt(user), 'pages/news/home')
}

function adopt(user: ServerUserRecord): Promise<void> | undefined {
  if (getUserStorageSync() && !isSignedIn(user.id)) endPush()
  const isOther = readStore('lastUser') !== String(user.id)
  if (isOther) for (const key of storedKeys()) if (!kept.test(key)) removeStored(key)
  writeStore('lastUser', String(user.id))
  setUserStorage(user)
  // Colleagues' messages come at once; the update check and the splash wait for the next start.
  listenForMessages()
  void tellPhone()
  return isOther ? forgetSplash() : undefined
}

/** Follows another window of the browser in which the user has signed out or changed: the pages here are no longer theirs. */
export function followOtherWindows(): void {
  let timer: ReturnType<typeof setTimeout> | undefined
  onStoredElsewhere('userInfo', (stored) => {
    clearTimeout(timer)
    // A change of user clears the old one first.
    timer = setTimeout(() => void follow(readUser(stored)), 300)
  })
}

async function follow(user: CurrentUserRecord | undefined): Promise<void> {
  const before = getUserStorageSync()
  if (String(user?.user_id) === String(before?.user_id)) return
  // Nobody loses a half-filled registration because of a sign-in elsewhere.
  if (!before && pageInFront()?.route !== 'pages/login/login') return
  await changeUser(takeOverUser, user ? 'pages/news/home' : 'pages/login/login')
  if (user) listenForMessages()
  if (!before) return
  const message = user ? `已在另一个窗口登录${user.user_name}的账号。` : '已在另一个窗口退出登录。'
  void pageInFront()?.alert({ message, confirmText: '知道了' })
}

/** Without a user only the pages that lead to a sign-in open by their address, not those that manage accounts. */
export const mayOpen = (path: string) =>
  Boolean(getUserStorageSync()) || /^pages\/(login\/(?!updatecompany|setweixin)|reg\/)/.test(path)

/** The user has left the company: nothing of theirs stays on the phone. Others who use it keep their older chats. */
export async function endMembership(): Promise<void> {
  const { user_id } = currentUser()
  await forgetAllPasswords()
  await reLaunch('pages/login/login', () => {
    endPush()
    void forgetDocuments()
    void forgetSplash()
    void forgetChats(user_id)
    for (const key of storedKeys()) if (!key.endsWith('_member') || key === `${user_id}_member`) removeStored(key)
  })
}

async function forgetChats(userId: Id): Promise<void> {
  try {
    await (await import('./im_sdk/chatList')).deleteAllChats(userId)
  } catch (error) {
    console.error('the older chats can not be deleted', error)
  }
}
