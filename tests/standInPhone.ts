import { readFileSync } from 'node:fs'
import { expect, type Page } from '@playwright/test'
import { missing, type Plugin, plugins } from './plugins'
import { PluginError } from './plugins/answers'
import type { Notice } from './plugins/notices'
import { signIn } from './road'

export type System = 'android' | 'ios'

interface Call {
  pluginId: string
  methodName: string
  callbackId: string
  options: Record<string, unknown>
}

/** Where Capacitor itself keeps the half of its bridge that runs in the page; both systems have the same. */
const bridge = 'node_modules/@capacitor/android/capacitor/src/main/assets/native-bridge.js'

/**
 * A phone around a page. Capacitor's own bridge runs in it; the plugins on the other side are those of the table, and a
 * journey may change how they answer: `phone.plugins.Camera!.getPhoto = () => silence`. What the phone keeps outlasts a
 * restart of the app, which is a reload.
 */
export class StandInPhone {
  readonly plugins: Record<string, Plugin> = Object.fromEntries(
    Object.entries(plugins).map(([name, plugin]) => [name, { ...plugin }]),
  )
  /** What the user answers when the app asks for one, by the plugins' names for them; "granted" where none stands. */
  readonly permissions: Record<string, 'granted' | 'denied'> = {}
  /** Its files by their full paths. */
  readonly files = new Map<string, Buffer>()
  /** The folders that the app has made. */
  readonly folders = new Set<string>()
  /** What stands among the system's notifications. */
  readonly notices: Notice[] = []
  /** Small values by the plugin that keeps them. */
  readonly kept = { Preferences: new Map<string, string>(), SecureStorage: new Map<string, string>() }
  /** How many letters an iPhone's preferences take in all. */
  room = 4 * 2 ** 20
  /** What its own requests find on the web besides the development server, by address. */
  readonly sites = new Map<string, () => Response | Promise<Response>>()
  /** The addresses that were asked over a connection of their own. */
  readonly apart: string[] = []
  /** What an iPhone has kept of the answers, by address. */
  readonly keptAnswers = new Map<string, { status: number; contentType: string; body: Buffer }>()
  /** Addresses that no page has, such as that of the system's settings, as the app has opened them. */
  readonly opened: string[] = []
  private readonly calls: Call[] = []
  private listeners: { event: string; callbackId: string }[] = []
  private waiting: { event: string; data: unknown }[] = []

  constructor(
    readonly page: Page,
    readonly system: System,
  ) {}

  /** What the app has asked a plugin, such as "Camera.getPhoto", from the first call to the last. */
  asked(method: string): Record<string, unknown>[] {
    return this.calls
      .filter(({ pluginId, methodName }) => `${pluginId}.${methodName}` === method)
      .map((call) => call.options)
  }

  /** Raises a plugin's event, such as "App.backButton". With `keep` it waits for the first that listens. */
  async raise(event: string, data: unknown = {}, { keep = false } = {}): Promise<void> {
    const heard = this.listeners.filter((listener) => listener.event === event)
    if (!heard.length && keep) this.waiting.push({ event, data })
    for (const { callbackId } of heard) await this.deliver({ callbackId, success: true, save: true, data })
  }

  /** What `phone/mends.mjs` does before a request of the page leaves the phone. */
  takeMark(address: string, headers: Record<string, string>): void {
    if (headers['x-wenvora-wait']) this.apart.push(address)
    delete headers['x-wenvora-wait']
  }

  /** A request of the phone itself, which no page's rules hold back. */
  async request(address: string, options: RequestInit = {}): Promise<Response> {
    const site = this.sites.get(address) ?? this.sites.get(decodeURI(address))
    return site ? site() : fetch(address, options)
  }

  /** Answers one call; undefined where nobody waits for it. */
  async answer(call: Call): Promise<unknown> {
    const { pluginId, methodName, callbackId, options } = call
    const event = `${pluginId}.${String(options?.eventName)}`
    if (methodName === 'addListener') {
      this.listeners.push({ event, callbackId })
      const late = this.waiting.filter((raised) => raised.event === event)
      this.waiting = this.waiting.filter((raised) => raised.event !== event)
      for (const { data } of late) void this.raise(event, data)
      return undefined
    }
    if (methodName === 'removeListener') {
      this.listeners = this.listeners.filter((listener) => listener.callbackId !== options.callbackId)
      return undefined
    }
    // iPhones write what the pages log into their own log.
    if (pluginId === 'Console') return undefined
    this.calls.push(call)
    try {
      const data = await this.plugins[pluginId]![methodName]!(options as never, this)
      return { callbackId, success: true, data }
    } catch (error) {
      // Whatever isn't a plugin's own failure is a fault of the stand-in.
      if (!(error instanceof PluginError)) console.error(`${pluginId}.${methodName}:`, error)
      const { message, code } = error as PluginError
      return { callbackId, success: false, error: { message, code } }
    }
  }

  /** The user leaves the app for another one, or comes back. */
  async putAway(away: boolean): Promise<void> {
    await this.page.evaluate((hidden) => {
      Object.defineProperty(document, 'hidden', { value: hidden, configurable: true })
      Object.defineProperty(document, 'visibilityState', { value: hidden ? 'hidden' : 'visible', configurable: true })
      document.dispatchEvent(new Event('visibilitychange'))
    }, away)
  }

  /** Ends once the phone has stored it: a restart before that finds nobody signed in. */
  async signIn(number: string): Promise<void> {
    await signIn(this.page, number)
    await expect.poll(() => [...this.kept.Preferences.keys()]).toContain('userInfo')
  }

  /** The page begins anew, and with it all that it had asked for. */
  begin(): void {
    this.listeners = []
  }

  private deliver(result: unknown): Promise<void> {
    type Bridged = { Capacitor: { fromNative: (result: unknown) => void } }
    return this.page.evaluate((given) => (globalThis as unknown as Bridged).Capacitor.fromNative(given), result)
  }
}

/** An iPhone hands sounds and videos to the page without a status and headers. No answer of a journey can be like that. */
const bareMedia = `
  const { fetch: ask } = window
  window.fetch = async (...request) => {
    const answer = await ask(...request)
    const media = /_capacitor_file_.*\\.(m4v|mov|mp4|aac|ac3|aiff|au|flac|m4a|mp3|wav)$/i.test(answer.url)
    const content = media && new Blob([await answer.arrayBuffer()])
    return media ? { ok: false, status: 0, headers: new Headers(), blob: async () => content } : answer
  }`

/** Puts a page into a phone, before it opens the app, whose package may lack more plugins than usual. */
export async function standInPhone(
  page: Page,
  system: System,
  serverUrl: string,
  lacking: string[] = [],
): Promise<StandInPhone> {
  const phone = new StandInPhone(page, system)
  const absent = [...missing[system], ...lacking]
  const installed = Object.entries(phone.plugins).filter(([name]) => !absent.includes(name))
  const headers = installed.map(([name, plugin]) => ({
    name,
    methods: [
      { name: 'addListener' },
      { name: 'removeListener' },
      ...Object.keys(plugin).map((method) => ({ name: method, rtype: 'promise' })),
    ],
  }))
  // The app's pages come from 127.0.0.1. By another name the server is a foreign one, as it is for a phone.
  const adminServer = `http://localhost:${new URL(serverUrl).port}/admin`

  await page.exposeBinding('callPhone', (_, call: Call | 'begin') =>
    call === 'begin' ? phone.begin() : phone.answer(call),
  )
  await page.exposeBinding('openAddress', (_, address: string) => void phone.opened.push(address))
  await page.addInitScript(`
    if (window === top) {
      navigation.addEventListener('navigate', (event) => {
        if (/^(http|about)/.test(event.destination.url)) return
        event.preventDefault()
        openAddress(event.destination.url)
      })
      const postMessage = async (call) => {
        const result = await callPhone(typeof call === 'string' ? JSON.parse(call) : call)
        if (result) Capacitor.fromNative(result)
      }
      window.__WENVORA_SETTINGS__ = { officialIp: '${adminServer}', ...window.__WENVORA_SETTINGS__ }
      window.WEBVIEW_SERVER_URL = location.origin
      window.Capacitor = { Plugins: {}, PluginHeaders: ${JSON.stringify(headers)} }
      if (${system === 'ios'}) {
        window.webkit = { messageHandlers: { bridge: { postMessage } } }
        window.CapacitorNativeConfig = { httpEnabled: true }
        ${bareMedia}
      } else {
        window.androidBridge = { postMessage }
        window.CapacitorHttpAndroidInterface = { isEnabled: () => true }
      }
      callPhone('begin')
      ${readFileSync(bridge, 'utf8')}
    }`)

  // Requests without a body, which the bridge sends through the web view's own server.
  await page.route(/\/_capacitor_http_interceptor_/, async (route) => {
    const address = new URL(route.request().url()).searchParams.get('u')!
    // An iPhone makes no address of a text with blanks, and older ones none of Chinese letters.
    if (system === 'ios' && /[^!-~]/.test(address)) return route.abort()
    const headers = route.request().headers()
    phone.takeMark(address, headers)
    // An iPhone answers from its store where neither side forbids it. This server does, but a company's may not.
    const kept = system === 'ios' && headers['cache-control'] !== 'no-cache' && phone.keptAnswers.get(address)
    if (kept) return route.fulfill(kept)
    try {
      const response = await phone.request(address)
      const { 'content-type': contentType = 'text/plain' } = Object.fromEntries(response.headers)
      const answer = { status: response.status, contentType, body: Buffer.from(await response.arrayBuffer()) }
      phone.keptAnswers.set(address, answer)
      await route.fulfill(answer)
    } catch {
      await route.abort().catch(() => {})
    }
  })
  await page.route(/\/_capacitor_(file|content)_\//, async (route) => {
    const path = decodeURIComponent(new URL(route.request().url()).pathname)
    const body = phone.files.get(path.replace('/_capacitor_file_', '').replace('/_capacitor_content_', 'content:/'))
    if (body) await route.fulfill({ body, contentType: typeOf(path, system) })
    else if (system === 'ios') await route.abort()
    else await route.fulfill({ status: 404 })
  })
  return phone
}

function typeOf(path: string, system: System): string {
  const types = { jpg: 'image/jpeg', jpeg: 'image/jpeg', m4a: system === 'ios' ? 'audio/x-m4a' : 'audio/mpeg' }
  return types[path.split('.').at(-1) as keyof typeof types] ?? 'application/octet-stream'
}
