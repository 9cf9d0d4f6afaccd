/** Whether the phone's position service is switched on. */
export async function positionsOn(): Promise<boolean> {
  const { Geolocation } = await import('@capacitor/geolocation')
  // The plugin fails this question when the whole service is off.
  return Geolocation.checkPermissions().then(
    () => true,
    () => false,
  )
}

export async function openPositionSettings(): Promise<void> {
  const { AndroidSettings, NativeSettings } = await import('capacitor-native-settings')
  await NativeSettings.openAndroid({ option: AndroidSettings.Location })
}
