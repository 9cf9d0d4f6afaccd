import { discardFile } from './choosing'
import { isAndroid, isNativeApp } from './device'
import { readStore, removeStored, writeStore } from './store'
import { openRoute, pageInFront, type RouteName, type RouteValues } from './window'

/** The page that the user has left for the camera or another app. */
const leftPage = 'leftPage'

/** Runs what opens another app. Android may end this one meanwhile, so the page in front is noted. */
export async function outsideTheApp<Result>(work: () => Promise<Result>): Promise<Result> {
  const page = pageInFront()
  if (isAndroid && page) writeStore(leftPage, { route: page.route, values: page.values })
  try {
    return await work()
  } finally {
    removeStored(leftPage)
  }
}

/** Opens the system's page with this app's permissions. Android ends an app from which one is taken there. */
export async function openAppSettings(): Promise<void> {
  // An iPhone knows them by this address.
  if (!isAndroid) return void (location.href = 'app-settings:')
  const { AndroidSettings, NativeSettings } = await import('capacitor-native-settings')
  await outsideTheApp(() => NativeSettings.openAndroid({ option: AndroidSettings.ApplicationDetails }))
}

/** Opens the noted page again when Android has ended the app behind a camera or chooser. */
export async function returnToPage(): Promise<void> {
  if (!isNativeApp || !isAndroid) return
  const { App } = await import('@capacitor/app')
  await App.addListener('appRestoredResult', async ({ data }) => {
    const page = readStore<{ route: RouteName; values: RouteValues }>(leftPage)
    removeStored(leftPage)
    if (data?.path) void discardFile(data.path)
    if (!page || !(await openRoute(page.route, page.values))) return
    void pageInFront()?.alert({ message: '系统在后台关闭了应用，未保存的内容需要重新填写。' })
  })
}
