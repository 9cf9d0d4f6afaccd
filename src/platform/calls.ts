import { settings } from '@/app/settings'
import { raise } from './events'
import { sendRequest } from './http'
import { liveConnection, pushIdentity } from './push'

/** 0 a voice call, 1 a video call. */
export type CallMedia = 0 | 1

/** A call under way: all who take part, and the user among them. */
interface CallSession {
  users: { userId: string }[]
  mine: { userId: string }
  /** False while it still rings. */
  connected: boolean
}

/** Voice and video calls with one colleague. What happens to a call comes as an event. */
interface CallService {
  /** Said on the call's screen where the service only plays the part of one. */
  readonly standIn?: string
  startSingleCall(targetId: string, mediaType: CallMedia): void
  accept(): void
  /** Ends the call, or refuses one that rings. */
  hangup(): void
  getCurrentCallSession(): CallSession | undefined
  enableMicrophone(on: boolean): void
  enableSpeaker(on: boolean): void
  enableCamera(on: boolean): void
  /** Turns from the front camera to the back one, or back. */
  switchCamera(): void
  /** Shows the picture of somebody who takes part in an element of the page. */
  setVideoView(userId: string, view: HTMLElement): void
}

declare module './events' {
  interface AppEvents {
    /** Somebody calls the user. */
    OnCallReceived: { userId: string; mediaType: CallMedia }
    OnCallConnected: undefined
    /** Hung up by either side, refused, or taken in another window. */
    OnCallDisconnected: undefined
    /** The other side's picture has come. */
    jietongle: undefined
  }
}

/** What the development server says of a call. */
interface Signal {
  state: 'ringing' | 'connected' | 'ended'
  call: string
  caller: string
  callee: string
  mediaType: CallMedia
  /** The browser windows that talk; each user's others only heard it ring. */
  windows: string[]
}

/** Whether the app may use the microphone, or for a video call the camera; asks the user the first time. */
export async function mayCall(mediaType: CallMedia): Promise<boolean> {
  try {
    const devices = await navigator.mediaDevices.getUserMedia(mediaType ? { video: true } : { audio: true })
    for (const track of devices.getTracks()) track.stop()
    return true
  } catch (error) {
    // A desk without a camera forbids nothing.
    return (error as Error).name === 'NotFoundError'
  }
}

let service: Promise<CallService | undefined> | undefined

/**
 * The calls of this phone, for the user who is signed in. Undefined where no service is installed: then nothing offers a
 * call. In development a stand-in rings, connects and hangs up between two browsers, without sound or picture.
 */
export const callService = () => (service ??= standInCalls())

async function standInCalls(): Promise<CallService | undefined> {
  const connection = settings.standIns ? await liveConnection() : undefined
  if (!connection) return undefined
  const { clientid } = await pushIdentity()
  const window = crypto.randomUUID()
  const address = (operation: string) => `${settings.pushUrl}call/${operation}`
  let current: Signal | undefined
  let incoming = false

  function tell(operation: string, call: Partial<Signal> & { call: string }): void {
    const body = JSON.stringify({ ...call, clientid, window })
    // Nobody hears a call that couldn't be placed.
    void sendRequest(address(operation), { method: 'POST', body }).catch(() => end(call.call))
  }

  function end(call: string): void {
    if (call !== current?.call) return
    current = undefined
    raise('OnCallDisconnected', undefined)
  }

  connection.addEventListener('call', (event: MessageEvent<string>) => {
    const signal = JSON.parse(event.data) as Signal
    if (signal.state === 'ringing' && !current) {
      ;[current, incoming] = [signal, true]
      raise('OnCallReceived', { userId: signal.caller, mediaType: signal.mediaType })
    } else if (signal.state === 'ended') end(signal.call)
    else if (signal.state === 'connected' && signal.call === current?.call) {
      if (!signal.windows.includes(window)) return end(signal.call)
      current = signal
      raise('OnCallConnected', undefined)
      if (signal.mediaType === 1) raise('jietongle', undefined)
    }
  })
  // Whoever closes the window hangs up, unless it only rang there too.
  addEventListener('pagehide', () => {
    if (current?.windows.includes(window)) {
      navigator.sendBeacon(address('hangup'), JSON.stringify({ call: current.call }))
    }
  })

  return {
    standIn: '开发演示：没有声音和画面',
    startSingleCall(callee, mediaType) {
      const call = crypto.randomUUID()
      current = { state: 'ringing', call, caller: '', callee, mediaType, windows: [window] }
      incoming = false
      tell('start', { call, callee, mediaType })
    },
    accept() {
      if (current) tell('accept', { call: current.call })
    },
    hangup() {
      if (!current) return
      const { call } = current
      tell('hangup', { call })
      end(call)
    },
    getCurrentCallSession() {
      if (!current) return undefined
      const { caller, callee, state } = current
      const mine = { userId: incoming ? callee : caller }
      return { users: [{ userId: caller }, { userId: callee }], mine, connected: state === 'connected' }
    },
    enableMicrophone() {},
    enableSpeaker() {},
    enableCamera() {},
    switchCamera() {},
    setVideoView(_, view) {
      view.textContent = '模拟画面'
    },
  }
}
