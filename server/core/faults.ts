import { setTimeout as wait } from 'node:timers/promises'
import type { HttpBindings } from '@hono/node-server'
import { RESPONSE_ALREADY_SENT } from '@hono/node-server/utils/response'
import type { Context, Next } from 'hono'
import { tryGetContext } from 'hono/context-storage'
import { getCookie, setCookie } from 'hono/cookie'
import { namesAt } from './catalogue.ts'

/** Bad days that somebody ordered at the desk: requests that are refused, late or lost. */

/** What becomes of a request, in the words of the desk. */
export const fates = {
  refuse: '拒绝（不处理）',
  late: '照常处理，但晚些答复',
  error: '服务器出错（500，不处理）',
  page: '返回一个网页，如酒店的登录页（不处理）',
  lost: '请求丢失，没有答复（不处理）',
  unheard: '已处理，但答复丢失',
}

export interface Fault {
  /** Name of an endpoint, or method and beginning of a path, such as "POST /bucket/". */
  request: string
  fate: keyof typeof fates
  /** What a refusal says. */
  text: string
  /** How long the phone waits before it happens. */
  seconds: number
  /** Whom it meets; 0 for everybody. */
  userId: number
  /** How often it still happens. */
  left: number
}

let faults: Fault[] = []
export const currentFaults = (): readonly Fault[] => faults

/** A new order for the same request replaces the old one. */
export function order(fault: Fault): void {
  takeBack(fault.request)
  faults.push(fault)
}
export function takeBack(request: string): void {
  faults = faults.filter((fault) => fault.request !== request)
}
export function takeAllBack(): void {
  faults = []
}

const cookie = 'wenvora-user'

/** Remembers who uses a browser, because uploads and pictures name no user. Phones keep no cookies of this server. */
export function rememberBrowser(userId: number): void {
  const context = tryGetContext()
  if (context) setCookie(context, cookie, String(userId), { httpOnly: true, sameSite: 'Strict' })
}

function faultOf(context: Context): Fault | undefined {
  const { method, path } = context.req
  const fault = faults.find(
    ({ request, userId }) =>
      (namesAt(path).includes(request) || `${method} ${path}`.startsWith(request)) &&
      (!userId || getCookie(context, cookie) === String(userId)),
  )
  if (fault && --fault.left <= 0) faults = faults.filter((other) => other !== fault)
  return fault
}

const strangersPage = `<!doctype html><meta charset="utf-8"><title>Wi-Fi</title><h1>欢迎使用酒店无线网络</h1>
<form><label>房间号 <input name="room"></label> <button>连接</button></form>`

/**
 * Ends the connection in the middle of an answer, as a network does that goes. Without a beginning, browsers would send
 * the request once more by themselves.
 */
function hangUp(context: Context): void {
  const { outgoing } = context.env as HttpBindings
  outgoing.writeHead(200, { 'Content-Length': 1 }).flushHeaders()
  outgoing.socket?.destroySoon()
  context.res = RESPONSE_ALREADY_SENT
}

/** Lets ordered faults happen to their requests. */
export async function badDay(context: Context, next: Next): Promise<Response | void> {
  const fault = context.req.method !== 'OPTIONS' && faultOf(context)
  if (!fault) return next()
  if (fault.fate === 'late' || fault.fate === 'unheard') await next()
  await wait(fault.seconds * 1000)
  switch (fault.fate) {
    case 'refuse':
      // Endpoints say no in their answer; for everything else the status says it.
      return context.json({ ret: -1, code: 500, msg: fault.text }, namesAt(context.req.path).length ? 200 : 403)
    case 'error':
      return context.text('', 500)
    case 'page':
      return context.html(strangersPage)
    case 'lost':
    case 'unheard':
      hangUp(context)
  }
}
