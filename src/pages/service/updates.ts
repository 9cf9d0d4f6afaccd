import { appVersion, buildNumber } from '@/app/configuration'
import { settings } from '@/app/settings'
import { isAndroid, isNativeApp, systemName } from '@/platform/device'
import { download } from '@/platform/http'
import { applicationIdOf, signedBuild } from '@/platform/packageCheck'
import { pushIdentity } from '@/platform/push'
import { forgetSplash, keepSplash } from '@/platform/splash'
import {
  type DownloadedPackage,
  downloadPackage,
  installResources,
  openInstaller,
  type Progress,
} from '@/platform/updates'
import { openRoute, pageInFront } from '@/platform/window'
import { currentUser, type CurrentUserRecord, getUserStorageSync, isSignedIn, upDateUserStorage } from './currentUser'
import type { Id } from './people'
import { Refusal, request } from './request'
import { signOut } from './service'

/** What the version request answers, as a flat record. */
interface VersionCheckAnswer {
  /** Path of the company's splash picture below the admin server's address. */
  companyImg?: string
  userToken?: string
  /** Not empty when a newer version exists. */
  note?: string
  /** 0 is the small kind of update: iPhones load new pages, Android waits for the next installer. */
  hot_flag?: number | string
  /** 1 asks for a new sign-in. */
  is_login?: number | string
  updateUrl?: string
}

declare module './endpoints' {
  interface Endpoints {
    getmaxversion: {
      sent: { sys: string; version: string; userId: Id; comid: Id; phone?: string; clientid?: string; token?: string }
      body: VersionCheckAnswer
    }
  }
}

/** A browser has nothing to install: newer pages come from the web server by themselves. */
const mayUpdate = isNativeApp || settings.standIns

async function askVersion({ user_id: userId, com_Id: comid }: CurrentUserRecord) {
  const values = { sys: systemName, version: appVersion, ...(await pushIdentity()), userId, comid }
  return request('getmaxversion', values).catch(() => undefined)
}

/**
 * Tells the server on which phone its messages reach the user: not every sign-in can say so, and a push service may
 * answer late. What else the version request brings waits for the next start.
 */
export async function tellPhone(): Promise<void> {
  const user = getUserStorageSync()
  if (user && (await pushIdentity()).clientid) await askVersion(user)
}

/** Asks the server for the newest version, the company's picture and the user's token. */
export async function coldUPdate(): Promise<void> {
  const user = getUserStorageSync()
  if (!user) return
  const answer = await askVersion(user)
  // A late answer must not touch the next user.
  const signedIn = getUserStorageSync()
  if (!answer || !signedIn || !isSignedIn(user.user_id)) return
  if (answer.userToken) upDateUserStorage({ ...signedIn, userToken: answer.userToken })
  if (answer.companyImg) void getBase64(settings.officialIp + answer.companyImg)
  else void forgetSplash()
  if (answer.note && mayUpdate) await offer(answer)
}

/** Fetches the company's splash picture and keeps it for the next start. */
export async function getBase64(address: string): Promise<void> {
  const company = getUserStorageSync()?.com_Id
  const picture = await download(address).catch(() => undefined)
  if (!picture?.type.startsWith('image/')) return
  const text = await new Promise<string>((resolve) => {
    const reader = new FileReader()
    reader.addEventListener('load', () => resolve(reader.result as string))
    reader.readAsDataURL(picture)
  })
  if (getUserStorageSync()?.com_Id === company) await keepSplash(text)
}

/** The address of a version newer than this one, for a user who asks; undefined when there is none. */
export async function findNewVersion(): Promise<string | undefined> {
  const { user_id: userId, user_phone: phone, com_Id: comid } = currentUser()
  const { clientid } = await pushIdentity()
  const values = { sys: systemName, version: appVersion, userId, phone, comid, clientid }
  const { note, updateUrl = '' } = await request('getmaxversion', values)
  return note && mayUpdate ? updateUrl : undefined
}

async function offer({ hot_flag, is_login, updateUrl = '' }: VersionCheckAnswer): Promise<void> {
  const small = String(hot_flag) === '0'
  if (small) {
    const question = { title: '发现新版本', message: '本次更新小于20M' }
    if (!isAndroid && (await pageInFront()?.confirm(question))) await HotAndroidCheckLoding(updateUrl)
    return
  }
  if (String(is_login) === '1') await signOut({ atOnce: true })
  if (isAndroid) {
    void openRoute('pages/news/gengxin', { title: '更新提示', content: '发现新版本，是否更新', Url: updateUrl })
  } else {
    await pageInFront()?.confirm({ title: '更新提示', message: '发现新版本请到APPStore更新' })
  }
}

/** Downloads new pages for the app and starts it with them, when the company has signed them and they aren't older. */
export function HotAndroidCheckLoding(url: string): Promise<void> {
  return update(url, '正在更新', async (file) => {
    const build = await signedBuild(await file.content.arrayBuffer(), settings.updateKey)
    if (build === undefined || build < buildNumber) throw new Refusal('更新失败')
    await installResources(file)
  })
}

/** Downloads the installer of a new version and opens it. */
export function installVersion(url: string): Promise<void> {
  return update(url, '正在下载', async (file) => {
    if ((await applicationIdOf(file.content)) !== settings.applicationId) throw new Refusal('更新失败')
    await openInstaller(file).catch(() => {
      throw new Refusal('安装失败')
    })
  })
}

let running = false

/** The one download of a package. It goes on while the user does, and says on every page how far it is. */
async function update(
  url: string,
  receiving: string,
  install: (file: DownloadedPackage) => Promise<void>,
): Promise<void> {
  if (running) return
  running = true
  const tell = (text: string) => pageInFront()?.toast('loading', text, 60_000)
  const follow = (progress: Progress) =>
    tell(
      progress === 'connected' ? '已连接到服务器' : `  ${receiving}${progress === undefined ? '' : `${progress}%`}  `,
    )
  tell('正在下载')
  try {
    const file = await downloadPackage(url, follow)
    pageInFront()?.toast('none', '')
    await install(file)
  } catch (error) {
    pageInFront()?.toast('none', error instanceof Refusal ? error.message : '更新失败')
  } finally {
    running = false
  }
}
