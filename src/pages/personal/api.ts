import { type CurrentUserRecord, currentUser, isSignedIn, upDateUserStorage } from '@/pages/service/currentUser'
import { rememberPicture } from '@/pages/service/loginHistory'
import { type Id, sameId } from '@/pages/service/people'
import { pictureAddress } from '@/pages/service/pictures'
import { onlyZero, Refusal, request } from '@/pages/service/request'
import { sendFile } from '@/pages/service/upload'
import { administrators, memberDetails, roleOf } from '@/pages/book/api'

/** What a user may change about themselves, by the field that keeps it on the phone. */
const profileFields = {
  sex: 'user_sex',
  signature: 'signa_ture',
  phone: 'user_phone',
  email: 'user_email',
  birthday: 'birthday',
  liveAge: 'liveAge',
} as const satisfies Record<string, keyof CurrentUserRecord>

export type ProfileField = keyof typeof profileFields

/** Changes one field of the profile, on the server and then on the phone. */
export async function saveField(field: ProfileField, value: string | number): Promise<void> {
  const { user_id: userId } = currentUser()
  await request('uploadUserInfo', { userId, [field]: value }, { accept: onlyZero, refused: '修改失败' })
  keep(userId, { [profileFields[field]]: value })
}

export async function saveAvatar(picture: File): Promise<void> {
  const { user_id: userId, user_name: userName } = currentUser()
  const path = (await sendFile<{ awart?: string }>('uploadJoint', picture, { userId, userName }))?.awart
  if (!path) throw new Refusal('上传失败', 200)
  keep(userId, { useravatar: path, user_avatar: pictureAddress(path) })
  rememberPicture(userId, path)
}

/** A late answer must not change the next user. */
function keep(userId: Id, change: Partial<CurrentUserRecord>): void {
  if (isSignedIn(userId)) upDateUserStorage({ ...currentUser(), ...change })
}

/**
 * What the company has made of the user since the sign-in, which may lie months back: a newcomer gets a department and a
 * post only after it, and anybody may become the administrator.
 */
export async function refreshPlace(): Promise<void> {
  const { user_id } = currentUser()
  const [member, role, leads] = await Promise.all([memberDetails(user_id), roleOf(user_id), isAdministrator()])
  const told = {
    user_name: member?.name,
    dept_id: member?.deptid,
    dept_name: member?.deptname,
    user_responseName: role?.responseName,
    user_type: leads && 1,
  }
  keep(user_id, Object.fromEntries(Object.entries(told).filter(([, value]) => value)))
}

/** Whether the user is an administrator of the company. */
export async function isAdministrator(): Promise<boolean> {
  const { user_id } = currentUser()
  return (await administrators()).some(({ id }) => sameId(id, user_id))
}
/** Whether somebody leads the company in the user's place. */
export async function isHandedOver(successor: Id): Promise<boolean> {
  const { user_id } = currentUser()
  const leaders = await administrators()
  return leaders.some(({ id }) => sameId(id, successor)) && !leaders.some(({ id }) => sameId(id, user_id))
}

export const handOver = (getUserId: Id) =>
  request('coverManager', { userId: currentUser().user_id, getUserId }, { accept: onlyZero, refused: '移交失败' })

export const changePassword = (oldPassword: string, newPassword: string) =>
  request(
    'modifypasswordByUserId',
    { userId: currentUser().user_id, oldPassword, newPassword },
    { accept: onlyZero, explains: true },
  )

/** Whether this is the password of the user, or of another account. */
export const isPassword = (password: string, account?: string): Promise<boolean> =>
  provePassword(password, account).then(
    () => true,
    (error: unknown) => {
      if (error instanceof Refusal && error.answered) return false
      throw error
    },
  )

/** Refuses when this is not the user's password. */
export const provePassword = (password: string, account = currentUser().user_account) =>
  request('appPasswordEnsure', { phone: account, password }, { accept: onlyZero, refused: '密码验证失败' })

export function deleteAccount(): Promise<unknown> {
  const { user_id: userId } = currentUser()
  return request('deleteUser', { NuserId: userId, userId })
}

export const sendFeedback = (helpName: string, helpConcatMethod: string) =>
  request('helpOrAnswer', { helpName, helpConcatMethod }, { accept: onlyZero, refused: '提交失败，请联系管理员' })
