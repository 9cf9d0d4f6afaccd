import { isNativeApp } from './device'

/** Takes the app's messages out of the system's notifications, once the user sees them in the app itself. */
export async function clearNotifications(): Promise<void> {
  if (!isNativeApp || document.hidden) return
  const [{ PushNotifications }, { LocalNotifications }] = await Promise.all([
    import('@capacitor/push-notifications'),
    import('@capacitor/local-notifications'),
  ])
  await Promise.allSettled([
    PushNotifications.removeAllDeliveredNotifications(),
    LocalNotifications.removeAllDeliveredNotifications(),
  ])
}
