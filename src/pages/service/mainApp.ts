import { appVersion } from '@/app/configuration'
import { settings } from '@/app/settings'
import { lockPortrait, systemName } from '@/platform/device'
import { download } from '@/platform/http'
import { pushIdentity } from '@/platform/push'
import { readStore, removeStored, writeStore } from '@/platform/store'
import { reLaunch } from '@/platform/window'
import { showSplash } from '@/platform/splash'
import {
  type CurrentUserRecord,
  getUserStorageSync,
  isSignedIn,
  type ServerUserRecord,
  upDateUserStorage,
} from './currentUser'
import { request } from './request'

/** What the version request answers, as a flat record. */
export interface VersionCheckAnswer {
  /** Path of the company's splash picture below the admin server's address. */
  companyImg?: string
  userToken?: string
  /** Not empty when a newer version exists. */
  note?: string
  hot_flag?: number | string
  is_login?: number | string
  updateUrl?: string
}

const mainApp = {
  /** What happens at every cold start, without waiting for any answer. */
  launch(): void {
    if (mainApp.autoLogin()) mainApp.loginOK()
    removeStored('xiaoxinum')
  },

  /** Decides between the signed-in start and the sign-in page. */
  autoLogin(): boolean {
    if (!getUserStorageSync()) {
      void reLaunch('pages/login/login')
      return false
    }
    mainApp.initSystem()
    return true
  },

  initSystem(): void {
    void lockPortrait()
    void mainApp.coldUPdate()
  },

  loginOK(): void {
    const picture = readStore<string>('companyImg')
    if (picture) mainApp.onloadFirdPage(picture)
  },

  /** Lays the company's picture over the first screen for four seconds. */
  onloadFirdPage(picture: string): void {
    showSplash(picture, 4000)
  },

  /** Asks the server for the newest version, the company's picture and the user's token. */
  async coldUPdate(): Promise<void> {
    const user = getUserStorageSync()
    if (!user) return
    const { token, clientid } = await pushIdentity()
    const answer = await request<VersionCheckAnswer>('getmaxversion', {
      sys: systemName,
      version: appVersion,
      token,
      clientid,
      userId: user.user_id,
      comid: user.com_Id,
    }).catch(() => undefined)
    // A late answer must not touch the next user.
    const signedIn = getUserStorageSync()
    if (!answer || !signedIn || !isSignedIn(user.user_id)) return
    if (answer.userToken) upDateUserStorage({ ...signedIn, userToken: answer.userToken })
    if (answer.companyImg) await mainApp.getBase64(settings.officialIp + answer.companyImg)
    else removeStored('companyImg')
  },

  /** Fetches the splash picture and keeps it for the next start. */
  async getBase64(address: string): Promise<void> {
    const company = getUserStorageSync()?.com_Id
    const picture = await download(address).catch(() => undefined)
    if (!picture?.type.startsWith('image/')) return
    const bytes = new Uint8Array(await picture.arrayBuffer())
    const text = bytes.reduce((all, byte) => all + String.fromCharCode(byte), '')
    if (getUserStorageSync()?.com_Id === company)
      writeStore('companyImg', `data:${picture.type.split(';')[0]};base64,${btoa(text)}`)
  },

  /** Reserved for the messaging engine: nothing to prepare at present. */
  imOnload(_user: CurrentUserRecord): void {},
  imloging(_user: ServerUserRecord): void {},
}

export default mainApp
