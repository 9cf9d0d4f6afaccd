import type { StandInPhone } from '../standInPhone'
import type { Plugin } from '.'
import { permission, PluginError } from './answers'
import { addressOf, folder } from './files'

/** The files that are being recorded. */
const running = new WeakMap<StandInPhone, string>()
let count = 0

export const CapacitorAudioRecorder: Plugin = {
  checkPermissions: (_, phone) => ({ recordAudio: permission(phone, 'microphone') }),
  requestPermissions: (_, phone) => ({ recordAudio: permission(phone, 'microphone') }),
  startRecording: (_, phone) => {
    if (running.has(phone)) throw new PluginError('Recording already in progress.')
    const path = `${folder(phone, 'CACHE')}/capacitor-audio-recorder/recording-${++count}.m4a`
    phone.files.set(path, Buffer.from('a voice'))
    running.set(phone, path)
  },
  stopRecording: (_, phone) => {
    const path = running.get(phone)
    if (!path) throw new PluginError('No active recording to stop.')
    running.delete(phone)
    return { duration: 2000, uri: addressOf(path) }
  },
  cancelRecording: (_, phone) => {
    phone.files.delete(running.get(phone) ?? '')
    running.delete(phone)
  },
}
