import type { StandInPhone } from '../standInPhone'
import type { Plugin } from '.'
import { permission, PluginError, silence } from './answers'
import { addressOf, folder } from './files'

/** One grey dot, as a camera would save it. */
export const photo = Buffer.from(
  '/9j/4AAQSkZJRgABAQEAYABgAAD/2wBDAAgGBgcGBQgHBwcJCQgKDBQNDAsLDBkSEw8UHRofHh0aHBwgJC4nICIsIxwcKDcpLDAxNDQ0Hyc5PTgyPC4zNDL/wAALCAABAAEBAREA/8QAFAABAAAAAAAAAAAAAAAAAAAACf/EABQQAQAAAAAAAAAAAAAAAAAAAAD/2gAIAQEAAD8AVN//2Q==',
  'base64',
)

/** What a chooser reports when the user goes back. */
export const cancelled = () => {
  throw new PluginError('User cancelled photos app')
}

export const Camera: Plugin = {
  requestPermissions: ({ permissions: asked }: { permissions: string[] }, phone) => {
    // Android waits for an answer to a question that it has nothing to ask.
    if (phone.system === 'android' && asked.join() === 'photos') return silence
    return { camera: permission(phone, 'camera'), photos: permission(phone, 'photos') }
  },
  getPhoto: (_, phone) => {
    if (phone.permissions.camera === 'denied') throw new PluginError('User denied access to camera')
    return taken(phone, phone.system === 'android' ? `${folder(phone, 'EXTERNAL')}/Pictures` : '/private/var/tmp')
  },
  /** Prepares the pictures, once the album has closed. */
  pickImages: async (_, phone) => {
    if (phone.system === 'ios' && phone.permissions.photos === 'denied') {
      throw new PluginError('User denied access to photos')
    }
    await new Promise((resolve) => setTimeout(resolve, 500))
    return { photos: [taken(phone, phone.system === 'android' ? folder(phone, 'CACHE') : '/private/var/tmp')] }
  },
}

let count = 0

function taken(phone: StandInPhone, place: string) {
  const path = `${place}/JPEG_${++count}.jpg`
  phone.files.set(path, photo)
  const webPath = `${new URL(phone.page.url()).origin}/_capacitor_file_${path}`
  return { path: addressOf(path), webPath, format: 'jpeg', exif: {}, saved: false }
}

export const FilePicker: Plugin = {
  pickFiles: () => {
    throw new PluginError('pickFiles canceled.')
  },
}
