import { shallowRef } from 'vue'
import { onStoredElsewhere, readStore, takeOver, writeStore } from '@/platform/store'
import { pictureAddress } from './pictures'

/** The signed-in user, kept on the phone. Values keep the type in which the server sends them. */
export interface CurrentUserRecord {
  user_id: number | string
  user_account: string
  user_phone: string
  user_name: string
  user_sex: number | string
  user_email: string
  /** The user's post. */
  user_responseName: string
  company_name: string
  dept_name: string
  dept_id: number | string
  signa_ture: string
  /** Full address of the picture; empty where there is none. */
  user_avatar: string
  /** The picture's path as the server sends it. */
  useravatar: string
  com_Id: number | string
  imuser_name: string
  /** 1 for an administrator of the company. */
  user_type: number | string
  birthday: string
  is_location: string
  liveAge: number | string
  wxid: string | null
  userToken: string
}

/** The user as the sign-in operations send it. */
export interface ServerUserRecord {
  id: number | string
  account: string
  phone: string
  name: string
  sex: number | string
  email: string
  responseName: string
  companyname: string
  deptname: string
  deptid: number | string
  signature: string
  avatar: string
  comId: number | string
  imusername: string
  type: number | string
  birthday: string
  isLocation: string | number | null
  liveAge: number | string
  wxid: string | null
  userToken: string
}

const serverFields: [keyof CurrentUserRecord, keyof ServerUserRecord][] = [
  ['user_id', 'id'],
  ['user_account', 'account'],
  ['user_phone', 'phone'],
  ['user_name', 'name'],
  ['user_sex', 'sex'],
  ['user_email', 'email'],
  ['user_responseName', 'responseName'],
  ['company_name', 'companyname'],
  ['dept_name', 'deptname'],
  ['dept_id', 'deptid'],
  ['signa_ture', 'signature'],
  ['user_avatar', 'avatar'],
  ['useravatar', 'avatar'],
  ['com_Id', 'comId'],
  ['imuser_name', 'imusername'],
  ['user_type', 'type'],
  ['birthday', 'birthday'],
  ['is_location', 'isLocation'],
  ['liveAge', 'liveAge'],
  ['wxid', 'wxid'],
  ['userToken', 'userToken'],
]

/** Counts the changes: what a page shows as `computed(currentUser)` follows them. */
const changes = shallowRef(0)

/** Takes over whom another window has signed in; until then this one keeps its own user. */
export function takeOverUser(): void {
  takeOver('userInfo')
  changes.value++
}
takeOverUser()
onStoredElsewhere('userInfo', (value) => {
  const { user_id } = readUser(value) ?? {}
  if (user_id !== undefined && isSignedIn(user_id)) takeOverUser()
})

function keep(record: object): void {
  writeStore('userInfo', [record])
  changes.value++
}

/** Stores the user whom a sign-in, a change of account or an edited profile brings. */
export function setUserStorage(user: ServerUserRecord): void {
  const record = Object.fromEntries(serverFields.map(([field, source]) => [field, user[source]]))
  if (user.isLocation === null || user.isLocation === 0) record.is_location = '0'
  record.user_avatar = pictureAddress(user.avatar)
  keep(record)
}

/** Stores the changed record of the user who is signed in. */
export function upDateUserStorage(user: CurrentUserRecord): void {
  keep(Object.fromEntries(serverFields.map(([field]) => [field, user[field]])))
}

/** The signed-in user, or nothing. */
export function getUserStorageSync(): CurrentUserRecord | undefined {
  void changes.value
  return readUser(readStore('userInfo'))
}

/** Whom the stored list names, if anybody. */
export function readUser(list: unknown): CurrentUserRecord | undefined {
  const record = Array.isArray(list) ? (list[0] as CurrentUserRecord | undefined) : undefined
  return record && Object.keys(record).length > 0 ? record : undefined
}

let last = {} as CurrentUserRecord

/**
 * The signed-in user, for pages that only a signed-in user reaches. What is still being sent after a sign-out goes out in
 * the name of who has started it.
 */
export function currentUser(): CurrentUserRecord {
  return (last = getUserStorageSync() ?? last)
}

/** Whether this user is still the one who is signed in: a late answer must not touch the next one. */
export function isSignedIn(userId: number | string): boolean {
  return String(getUserStorageSync()?.user_id) === String(userId)
}
