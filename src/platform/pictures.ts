import { isNativeApp, openAppSettings } from './device'
import { pageInFront } from './window'

export type PictureSource = 'camera' | 'album' | 'any'

/**
 * Lets the user take or choose pictures; they come in the order of the choice, and none when the user goes back. Not
 * every chooser keeps to the count. A refused permission leads to the system's settings.
 */
export async function choosePictures(count: number, source: PictureSource = 'any'): Promise<File[]> {
  if (!isNativeApp) return chooseFiles('image/*', count > 1, source === 'camera')
  const from = source === 'any' ? await askSource() : source
  if (!from) return []
  const { Camera, CameraResultType, CameraSource } = await import('@capacitor/camera')
  const granted = await Camera.requestPermissions({ permissions: [from === 'camera' ? 'camera' : 'photos'] })
  if ((from === 'camera' ? granted.camera : granted.photos) === 'denied') {
    await offerSettings()
    return []
  }
  const taken =
    from === 'camera'
      ? Camera.getPhoto({ source: CameraSource.Camera, resultType: CameraResultType.Uri, quality: 90 }).then(
          (photo) => [photo],
        )
      : Camera.pickImages({ limit: count }).then(({ photos }) => photos)
  // The plugin reports a closed camera or album as a failure.
  const photos = await taken.catch(() => [])
  return Promise.all(photos.map((photo) => toFile(photo.webPath!, photo.format)))
}

async function askSource(): Promise<'camera' | 'album' | undefined> {
  const choice = await pageInFront()?.pick(['拍照', '从相册选择'])
  return choice === undefined ? undefined : choice === 0 ? 'camera' : 'album'
}

/** Says that a permission is missing and offers to open the settings where it is given. */
export async function offerSettings(): Promise<void> {
  if (await pageInFront()?.confirm({ message: '没有开启权限', confirmText: '设置' })) await openAppSettings()
}

async function toFile(path: string, format: string): Promise<File> {
  const content = await (await fetch(path)).blob()
  return new File([content], path.split('/').at(-1) ?? `picture.${format}`, { type: content.type || `image/${format}` })
}

/** The browser's own chooser. */
export function chooseFiles(accept: string, several: boolean, camera = false): Promise<File[]> {
  return new Promise((resolve) => {
    const input = document.createElement('input')
    input.type = 'file'
    input.accept = accept
    input.multiple = several
    if (camera) input.setAttribute('capture', 'environment')
    input.addEventListener('change', () => resolve([...(input.files ?? [])]))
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
  const context = canvas.getContext('2d')!
  // A JPEG has no see-through parts: without a ground they would turn black.
  context.fillStyle = '#fff'
  context.fillRect(0, 0, canvas.width, canvas.height)
  context.drawImage(picture, 0, 0, canvas.width, canvas.height)
  picture.close()
  const content = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/jpeg', quality))
  if (!content) throw new Error('the picture can not be drawn')
  return new File([content], file.name.replace(/(\.\w+)?$/, '.jpg'), { type: content.type })
}
