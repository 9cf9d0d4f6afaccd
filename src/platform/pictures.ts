import { isNativeApp } from './device'
import { pageInFront } from './window'

export type PictureSource = 'camera' | 'album' | 'any'

/**
 * Lets the user take or choose pictures; they come in the order of the choice, and none when the user goes back. A
 * refused permission leads to the system's settings.
 */
export async function choosePictures(count: number, source: PictureSource = 'any'): Promise<File[]> {
  if (!isNativeApp) return chooseFiles('image/*', count, source === 'camera')
  const from = source === 'any' ? await askSource() : source
  if (!from) return []
  const { Camera, CameraResultType, CameraSource } = await import('@capacitor/camera')
  const granted = await Camera.requestPermissions({ permissions: [from === 'camera' ? 'camera' : 'photos'] })
  if ((from === 'camera' ? granted.camera : granted.photos) === 'denied') {
    await offerSettings()
    return []
  }
  try {
    const chosen =
      from === 'camera'
        ? [await Camera.getPhoto({ source: CameraSource.Camera, resultType: CameraResultType.Uri, quality: 90 })]
        : (await Camera.pickImages({ limit: count })).photos
    return await Promise.all(chosen.slice(0, count).map((photo) => toFile(photo.webPath!, photo.format)))
  } catch {
    // The plugin reports a closed camera or album as a failure.
    return []
  }
}

async function askSource(): Promise<'camera' | 'album' | undefined> {
  const choice = await pageInFront()?.pick(['拍照', '从相册选择'])
  return choice === undefined ? undefined : choice === 0 ? 'camera' : 'album'
}

/** Says that a permission is missing and offers to open the settings where it is given. */
export async function offerSettings(): Promise<void> {
  if (!(await pageInFront()?.confirm({ message: '没有开启权限', confirmText: '设置' }))) return
  const { AndroidSettings, IOSSettings, NativeSettings } = await import('capacitor-native-settings')
  await NativeSettings.open({ optionAndroid: AndroidSettings.ApplicationDetails, optionIOS: IOSSettings.App })
}

async function toFile(path: string, format: string): Promise<File> {
  const content = await (await fetch(path)).blob()
  return new File([content], path.split('/').at(-1) ?? `picture.${format}`, { type: content.type || `image/${format}` })
}

/** The browser's own chooser. */
export function chooseFiles(accept: string, count: number, camera = false): Promise<File[]> {
  return new Promise((resolve) => {
    const input = document.createElement('input')
    input.type = 'file'
    input.accept = accept
    input.multiple = count > 1
    if (camera) input.setAttribute('capture', 'environment')
    input.addEventListener('change', () => resolve([...(input.files ?? [])].slice(0, count)))
    input.addEventListener('cancel', () => resolve([]))
    input.click()
  })
}

/** Pictures above this size, in bytes, are shrunk before they travel to the admin server. */
const largeFrom = 504_800

/** A smaller copy of a large picture, or the picture itself; the user's own file is never touched. */
export async function shrinkPicture(file: File, scale = 0.4, quality = 0.1): Promise<File> {
  if (file.size <= largeFrom) return file
  const picture = await createImageBitmap(file)
  const canvas = document.createElement('canvas')
  canvas.width = Math.round(picture.width * scale)
  canvas.height = Math.round(picture.height * scale)
  canvas.getContext('2d')!.drawImage(picture, 0, 0, canvas.width, canvas.height)
  const content = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/jpeg', quality))
  if (!content) throw new Error('the picture can not be drawn')
  return new File([content], file.name.replace(/(\.\w+)?$/, '.jpg'), { type: content.type })
}
