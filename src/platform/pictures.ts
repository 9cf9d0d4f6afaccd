import { chooseFiles, takeFile, wentBack } from './choosing'
import { isAndroid, isNativeApp } from './device'
import { openAppSettings, outsideTheApp } from './returning'
import { pageInFront } from './window'

export type PictureSource = 'camera' | 'album' | 'any'

/** Left to itself, an iPhone makes the pictures of its album several times larger. */
const quality = 90

/**
 * Lets the user take or choose pictures; they come in the order of the choice, and none when the user goes back or is
 * told why there are none. Not every chooser keeps to the count. A refused permission leads to the system's settings.
 */
export async function choosePictures(count: number, source: PictureSource = 'any'): Promise<File[]> {
  if (!isNativeApp) return chooseFiles('image/*', count > 1, source === 'camera')
  const from = source === 'any' ? await askSource() : source
  if (!from) return []
  try {
    if (!(await mayOpen(from))) {
      await offerSettings()
      return []
    }
    const { Camera, CameraResultType, CameraSource } = await import('@capacitor/camera')
    const options = { source: CameraSource.Camera, resultType: CameraResultType.Uri, quality }
    const photos =
      from === 'camera' ? [await outsideTheApp(() => Camera.getPhoto(options))] : await pickFromAlbum(count)
    return await Promise.all(photos.map(({ path }) => takeFile(path!)))
  } catch (error) {
    // Only the message tells a missing camera from a picture that can't be read.
    const missing = /camera/i.test((error as Error).message)
    if (!wentBack(error)) pageInFront()?.toast('none', missing ? '相机无法使用' : '图片读取失败')
    return []
  }
}

async function pickFromAlbum(limit: number) {
  const { Camera } = await import('@capacitor/camera')
  // Several pictures take the plugin seconds once the album has closed.
  const release = pageInFront()?.showLoading('图片处理中……')
  const { photos } = await Camera.pickImages({ limit, quality }).finally(release)
  return photos
}

async function askSource(): Promise<'camera' | 'album' | undefined> {
  const choice = await pageInFront()?.pick(['拍照', '从相册选择'])
  return choice === undefined ? undefined : choice === 0 ? 'camera' : 'album'
}

/** Asks for the permission. Android has none for its album, and never answers a question for it. */
async function mayOpen(source: 'camera' | 'album'): Promise<boolean> {
  if (isAndroid && source === 'album') return true
  const { Camera } = await import('@capacitor/camera')
  const permission = source === 'camera' ? 'camera' : 'photos'
  const answer = await Camera.requestPermissions({ permissions: [permission] })
  // An iPhone's user may show some of the album. After a first refusal Android says that it would ask once more.
  return ['granted', 'limited'].includes(answer[permission])
}

/** Says that a permission is missing and offers to open the settings where it is given. */
export async function offerSettings(): Promise<void> {
  const agreed = await pageInFront()?.confirm({ message: '没有开启权限', confirmText: '设置' })
  if (agreed) await openAppSettings()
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
