import { settings } from '@/app/settings'
import { isAndroid, isNativeApp } from '@/platform/device'
import { type HttpAnswer, sendRequest } from '@/platform/http'
import { endPush } from '@/platform/push'
import { forgetSplash } from '@/platform/splash'
import { removeStored } from '@/platform/store'
import { type PageHandle, pageInFront, reLaunch } from '@/platform/window'
import { changeUser } from './changeUser'
import { getUserStorageSync, setUserStorage, upDateUserStorage } from './currentUser'
import { formatDate } from './dates'
import { getUrl } from './endpoints'
import { ButtonPermission } from './rights'

/** The names that the whole app knows. What pages have a better way for is marked, and says which. */
export {
  /** @deprecated An area declares its rights by `areaRight`. */
  ButtonPermission,
  formatDate,
  /** @deprecated `ask` takes the endpoint's name. */
  getUrl,
  getUserStorageSync,
  /** @deprecated A session begins by `beginSession`. */
  setUserStorage,
  upDateUserStorage,
}

/** @deprecated `ask` knows the server, and `pictureAddress` where its files lie. */
export const officialIp = settings.officialIp
export const WebUrl = settings.WebUrl

/**
 * Ends the session: the user and the company's splash picture go, caches and the login history stay. Only where there is
 * no choice it happens at once, whatever is still being sent; else who then sees a form refused stays signed in.
 */
export async function signOut({ atOnce = false } = {}): Promise<void> {
  const leave = () => {
    endPush()
    removeStored('userInfo')
    return forgetSplash()
  }
  if (atOnce) await reLaunch('pages/login/login', leave)
  else void changeUser(leave, 'pages/login/login', true)
}

/**
 * "none" shows the text alone, "loading" a spinner, any other mark a tick.
 * @deprecated `usePage().toast` says nothing any more once its page has closed.
 */
export const toast: PageHandle<object>['toast'] = (...told) => pageInFront()?.toast(...told)

const masks: (() => void)[] = []

/**
 * Covers the page until `hideLoading`; several users count.
 * @deprecated `useAction` masks what the user starts, `usePage().showLoading` anything else.
 */
export function showLoading(title: string): void {
  const release = pageInFront()?.showLoading(title)
  if (release) masks.push(release)
}

/** @deprecated See `showLoading`. */
export function hideLoading(): void {
  masks.pop()?.()
}

/** Asks an Android user to switch positions on, and opens the system's settings when they stay off. */
export async function checkOpenGPSServiceByAndroid(): Promise<void> {
  if (!isNativeApp || !isAndroid) return
  const { positionsOn, openPositionSettings } = await import('@/platform/positions')
  if (await positionsOn()) return
  await pageInFront()?.alert({ title: '提示', message: '请打开定位服务功能' })
  if (!(await positionsOn())) await openPositionSettings()
}

/**
 * One request with a form-encoded body; completes with any answer, fails only without one.
 * @deprecated `ask` also tells what was refused.
 */
export function syncRequestWithParams(
  url: string,
  data: Record<string, string>,
  method: 'GET' | 'POST',
): Promise<HttpAnswer> {
  return method === 'GET'
    ? sendRequest(`${url}?${new URLSearchParams(data)}`)
    : sendRequest(url, { method, body: new URLSearchParams(data) })
}
