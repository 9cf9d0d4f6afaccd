import { isNativeApp } from './device'
import { offerSettings } from './pictures'
import { pageInFront } from './window'

/** A recording under way. */
export interface Recording {
  /** Ends it and brings what was recorded; undefined when that is nothing. */
  finish: () => Promise<File | undefined>
  drop: () => Promise<void>
}

const plugin = () => import('@capgo/capacitor-audio-recorder')

/** Loads what recording needs, so that it begins with the press. */
export const prepareRecording = async () => void (await (await plugin()).CapacitorAudioRecorder.checkPermissions())

/** Starts the microphone; undefined, with a word to the user, when the app may not use it. */
export async function startRecording(): Promise<Recording | undefined> {
  const { CapacitorAudioRecorder: recorder } = await plugin()
  const { recordAudio } = await recorder.requestPermissions()
  if (recordAudio === 'denied') {
    if (isNativeApp) await offerSettings()
    else pageInFront()?.toast('none', '没有开启麦克风权限')
    return undefined
  }
  await recorder.startRecording()
  return {
    finish: async () => {
      const { blob, uri } = await recorder.stopRecording()
      return blob ? toFile(blob) : uri ? readRecording(uri) : undefined
    },
    drop: () => recorder.cancelRecording(),
  }
}

const extensions: Record<string, string> = {
  webm: 'webm',
  ogg: 'ogg',
  mp4: 'm4a',
  'x-m4a': 'm4a',
  mpeg: 'mp3',
  wav: 'wav',
}

function toFile(content: Blob): File | undefined {
  if (!content.size) return undefined
  const form = /^audio\/([\w-]+)/.exec(content.type)?.[1] ?? ''
  return new File([content], `voice.${extensions[form] ?? 'm4a'}`, { type: content.type || 'audio/mp4' })
}

/** A phone keeps the recording as a file of its own. */
async function readRecording(uri: string): Promise<File | undefined> {
  const { Capacitor } = await import('@capacitor/core')
  return toFile(await (await fetch(Capacitor.convertFileSrc(uri))).blob())
}

/**
 * Plays a sound from the web, with `loop` until it is stopped; calls `ended` once, when it is over or can't be played.
 * Returns what stops it.
 */
export function playSound(address: string, ended: () => void, { loop = false } = {}): () => void {
  const player = new Audio(address)
  player.loop = loop
  const over = new AbortController()
  const end = () => {
    if (over.signal.aborted) return
    over.abort()
    player.pause()
    ended()
  }
  player.addEventListener('ended', end, { signal: over.signal })
  player.addEventListener('error', end, { signal: over.signal })
  player.play().catch(end)
  return end
}
