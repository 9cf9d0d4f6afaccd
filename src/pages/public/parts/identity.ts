import { writeStore } from '@/platform/store'
import { currentUser } from '@/pages/service/currentUser'

/**
 * Notes who uses the official accounts, for what else on the phone reads these keys. It is always the signed-in user,
 * whomever the page's address names; the pages here ask for that user themselves.
 */
export function keepIdentity(): void {
  const { user_id, user_name, user_avatar } = currentUser()
  writeStore('userId', String(user_id))
  writeStore('userName', user_name)
  writeStore('userHeadImg', user_avatar)
}
