import { takeFile } from './choosing'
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
export const prepareRecording = async () => void (isNativeApp && (await plugin()))

/** Starts the microphone; undefined when it can't be used, and the user has been told. */
export async function startRecording(): Promise<Recording | undefined> {
  try {
    return await (isNativeApp ? recordOnPhone() : recordInBrowser())
  } catch (error) {
    // It is missing, or another app holds it.
    const refused = (error as Error).name === 'NotAllowedError'
    pageInFront()?.toast('none', refused ? '没有开启麦克风权限' : '麦克风无法使用')
    return undefined
  }
}

async function recordOnPhone(): Promise<Recording | undefined> {
  const { CapacitorAudioRecorder: recorder } = await plugin()
  const { recordAudio } = await recorder.requestPermissions()
  if (recordAudio !== 'granted') {
    await offerSettings()
    return undefined
  }
  await recorder.startRecording()
  return {
    finish: async () => {
      const content = await takeFile((await recorder.stopRecording()).uri!)
      // Phones name its type as they like.
      return toFile(content.slice(0, content.size, 'audio/mp4'))
    },
    drop: () => recorder.cancelRecording(),
  }
}

/** What a browser records, the best first: older iPhones play no WebM. */
const forms = ['audio/mp4;codecs=mp4a.40.2', 'audio/webm;codecs=opus']

async function recordInBrowser(): Promise<Recording> {
  const microphone = await navigator.mediaDevices.getUserMedia({ audio: true })
  const recorder = new MediaRecorder(microphone, {
    mimeType: forms.find((form) => MediaRecorder.isTypeSupported(form)),
  })
  const parts: Blob[] = []
  recorder.addEventListener('dataavailable', ({ data }) => parts.push(data))
  recorder.start()
  const stop = async () => {
    const stopped = new Promise((resolve) => recorder.addEventListener('stop', resolve))
    recorder.stop()
    for (const track of microphone.getTracks()) track.stop()
    await stopped
  }
  return {
    finish: async () => {
      await stop()
      return toFile(new Blob(parts, { type: recorder.mimeType }))
    },
    drop: stop,
  }
}

function toFile(content: Blob): File | undefined {
  if (!content.size) return undefined
  const form = /^audio\/(webm|ogg)/.exec(content.type)?.[1] ?? 'm4a'
  return new File([content], `voice.${form}`, { type: content.type || 'audio/mp4' })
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
