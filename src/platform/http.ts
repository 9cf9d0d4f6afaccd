import { Capacitor } from '@capacitor/core'
import { actionsUnderWay } from './window/actions'

/** How long a server may take for an answer, and be silent while it sends a file. */
export const timeLimit = 60_000

export interface HttpAnswer {
  status: number
  /** The parsed body; text where it is no JSON. */
  body: unknown
}

interface HttpRequest {
  method?: 'GET' | 'POST'
  headers?: Record<string, string>
  body?: BodyInit
  cache?: RequestCache
  timeLimit?: number
  /** Takes the request back. */
  signal?: AbortSignal
}

let ended = false
const never = new Promise<never>(() => {})

/** For the moment before the app starts anew: nothing more is sent, and no answer comes. */
export function endRequests(): void {
  ended = true
}

/** Some web views call every phone offline: the first answer to what was asked meanwhile proves them wrong. */
let maySayOffline = true

/** Whether the phone surely has no network, so that nothing can be sent. */
export const isOffline = (): boolean => maySayOffline && !navigator.onLine

/**
 * When a kept connection breaks before the answer has come, Android sends the request again by itself. What an action
 * sends would then be stored twice and heard of once: this header gets it a connection of its own, and tells how long
 * the app waits. `phone/mends.mjs` takes it off before the request leaves the phone; elsewhere it would reach servers.
 */
const onItsOwn = (wait: number) =>
  Capacitor.getPlatform() === 'android' && actionsUnderWay.value > 0 && { 'x-wenvora-wait': String(wait) }

/**
 * An iPhone may answer what was asked or stored before out of its own store, and heeds this header there. Its web view
 * drops the mode that says so to browsers.
 */
const afresh = () => Capacitor.getPlatform() === 'ios' && { 'Cache-Control': 'no-cache' }

/** Sends a request. Fails when no answer comes: no network, no server, or none within a minute. */
export async function sendRequest(url: string, options: HttpRequest = {}): Promise<HttpAnswer> {
  const { timeLimit: limit = timeLimit, signal: takenBack, ...init } = options
  takenBack?.throwIfAborted()
  if (ended) return never
  const end = new AbortController()
  for (const cause of [AbortSignal.timeout(limit), takenBack])
    cause?.addEventListener('abort', () => end.abort(cause.reason))
  const { signal } = end
  // On a phone, what is sent with a body doesn't heed the signal.
  const expiry = new Promise<never>((_, fail) => signal.addEventListener('abort', () => fail(signal.reason)))
  const headers = { ...afresh(), ...init.headers, ...onItsOwn(limit) }
  const online = navigator.onLine
  const sent = fetch(new URL(url).href, { cache: 'no-store', ...init, headers, signal })
  const response = await Promise.race([sent, expiry])
  maySayOffline &&= online || navigator.onLine
  const text = await response.text()
  if (ended) return never
  return { status: response.status, body: parse(text) }
}

/**
 * The address by which a page reaches what older records name by plain HTTP: a page that came by https gets it by https
 * only. Browsers see to that themselves for pictures, videos and sounds, and keep the port, too.
 */
export function reachable(address: string): string {
  const url = new URL(address, location.href)
  if (!Capacitor.isNativePlatform() && location.protocol === 'https:') url.protocol = 'https:'
  return url.href
}

/**
 * Fetches a file as it is, and tells how many of its bytes have come: none once the server answers. A web page in its
 * place comes from a network that wants a sign-in first.
 */
export async function download(url: string, tell?: (received: number, total: number) => void): Promise<Blob> {
  const silence = new AbortController()
  let timer: ReturnType<typeof setTimeout> | undefined
  const heard = () => {
    clearTimeout(timer)
    timer = setTimeout(() => silence.abort(), timeLimit)
  }
  heard()
  try {
    // An iPhone fetches no address with blanks or Chinese letters.
    const response = await fetch(reachable(url), { signal: silence.signal })
    const type = response.headers.get('Content-Type') ?? ''
    const page = type.startsWith('text/html')
    if (!response.ok || page) throw new Error(`the server answers ${page ? 'a web page' : response.status}`)
    const total = Number(response.headers.get('Content-Length'))
    const parts: BlobPart[] = []
    let received = 0
    tell?.(received, total)
    const reader = response.body!.getReader()
    for (let next = await reader.read(); !next.done; next = await reader.read()) {
      heard()
      parts.push(next.value)
      received += next.value.length
      tell?.(received, total)
    }
    return new Blob(parts, { type })
  } finally {
    clearTimeout(timer)
  }
}

function parse(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return text
  }
}
