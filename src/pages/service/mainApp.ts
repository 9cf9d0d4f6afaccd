import { turnScreen } from '@/platform/device'
import { listen } from '@/platform/events'
import { endPush, registerPush } from '@/platform/push'
import { readStore, removeStored } from '@/platform/store'
import { reLaunch } from '@/platform/window'
import { keptSplash, showSplash } from '@/platform/splash'
import { type CurrentUserRecord, getUserStorageSync, type ServerUserRecord } from './currentUser'
import { createPushMessage, getPlusPermission, handlePush, listenForMessages } from './pushMessages'
import { followOtherWindows } from './session'
import { coldUPdate, getBase64, HotAndroidCheckLoding } from './updates'

declare module '@/platform/events' {
  interface AppEvents {
    /** The message tab shows its first rows, or why there are none. */
    firstLook: undefined
  }
}

/** What nobody sees waits for the first screen; not for long, since another page may lie over the messages. */
const firstLook = new Promise<void>((resolve) => {
  const done = () => requestAnimationFrame(() => setTimeout(resolve))
  listen('firstLook', done)
  setTimeout(resolve, 3000)
})

const mainApp = {
  /** What happens at every cold start, without waiting for any answer. */
  launch(): void {
    // After a sign-out an iPhone would have its old token again, and with it the former user's messages; an Android phone
    // without a network has kept it.
    if (getUserStorageSync() || !readStore('lastUser')) void registerPush()
    else endPush()
    if (mainApp.autoLogin()) mainApp.loginOK()
    removeStored('xiaoxinum')
    followOtherWindows()
  },

  /** Decides between the signed-in start and the sign-in page. */
  autoLogin(): boolean {
    if (!getUserStorageSync()) {
      void reLaunch('pages/login/login')
      return false
    }
    mainApp.initSystem()
    void firstLook.then(mainApp.getPlusPermission)
    return true
  },

  initSystem(): void {
    void turnScreen('portrait')
    void firstLook.then(mainApp.coldUPdate)
  },

  loginOK(): void {
    void keptSplash().then((picture) => picture && mainApp.onloadFirdPage(picture))
    void firstLook.then(listenForMessages)
  },

  /** Lays the company's picture over the first screen for four seconds. */
  onloadFirdPage(picture: string): void {
    void showSplash(picture, 4000)
  },

  coldUPdate,
  getBase64,
  HotAndroidCheckLoding,
  handlePush,
  createPushMessage,
  getPlusPermission,

  /** Reserved for the messaging engine: nothing to prepare at present. */
  imOnload(_user: CurrentUserRecord): void {},
  imloging(_user: ServerUserRecord): void {},
}

export default mainApp
