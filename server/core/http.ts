import { serveStatic } from '@hono/node-server/serve-static'
import { Hono } from 'hono'
import { bodyLimit } from 'hono/body-limit'
import { compress } from 'hono/compress'
import { contextStorage } from 'hono/context-storage'
import { cors } from 'hono/cors'
import { etag } from 'hono/etag'
import type { ContentfulStatusCode } from 'hono/utils/http-status'
import { demandAgreement } from './agreement.ts'
import { otherwise, readsMissing } from './answers.ts'
import { Call, handlerAt, HttpStatus, ok, Refused } from './calls.ts'
import { namesAt } from './catalogue.ts'
import { badDay } from './faults.ts'

/** The whole server as one web application: areas add routes of their own (the bucket, push, test pages) to it. */
export const web = new Hono()

const largestBody = 100 * 1024 * 1024

// The app on a phone runs on an origin of its own; the desk is for its own page alone.
const anyOrigin = cors()
web.use((context, next) => (context.req.path.startsWith('/desk') ? next() : anyOrigin(context, next)))
web.use(compress())
web.use(contextStorage())
web.use(badDay)
web.use(bodyLimit({ maxSize: largestBody, onError: (context) => context.text('', 413) }))

/** Tests prepare their records by shorter requests, and read the answers as they are. */
const isFromApp = ({ headers }: Request) => headers.has('sec-fetch-site') || headers.has('origin')

/** Whether to answer the app as other servers may. */
const isRough = (request: Request) => process.env.ANSWERS === 'rough' && isFromApp(request)

/** Reads query and body of a request into one record of parameters, and its files beside them. */
async function readCall(request: Request): Promise<Call> {
  const url = new URL(request.url)
  const values: Record<string, unknown> = Object.fromEntries(url.searchParams)
  const files: Record<string, File> = {}
  const type = request.headers.get('content-type') ?? ''
  const json = request.method === 'POST' && type.includes('application/json')
  const form = request.method === 'POST' && type.includes('form')
  if (json) Object.assign(values, await request.json())
  if (form) {
    for (const [name, value] of await request.formData()) {
      if (value instanceof File) files[name] = value
      else values[name] = value
    }
  }
  if (isFromApp(request)) {
    demandAgreement(url.pathname, json ? 'JSON' : form ? 'FORM' : 'GET', values)
  }
  return new Call(values, files, url.origin)
}

/** Answers the endpoints, whatever host they lie on in production. */
web.use(async (context, next) => {
  const { path, raw } = context.req
  const names = namesAt(path)
  if (!names.length) return next()
  // Writes travel by GET too, so no browser may answer from its store. Other servers don't say so: the app does.
  if (isRough(raw)) context.header('Last-Modified', 'Thu, 01 Jan 2026 00:00:00 GMT')
  else context.header('Cache-Control', 'no-store')
  const handler = handlerAt(path)
  if (!handler) return context.json({ ret: -1, code: 500, msg: '该功能正在开发中...' })
  const reply = (answer: unknown) => {
    if (answer instanceof Response) return answer
    const body = isRough(raw) ? otherwise(names, answer) : answer
    return typeof body === 'string' ? context.text(body) : context.json(body as object)
  }
  try {
    return reply(await handler(await readCall(raw)))
  } catch (error) {
    if (error instanceof Refused) return reply(readsMissing(names, error) ? ok() : error.answer)
    if (error instanceof HttpStatus) return context.text(error.message, error.status as ContentfulStatusCode)
    // The path only: queries carry passwords.
    console.error(`${path} failed:`, error)
    return context.text('', 500)
  }
})

/** Built files whose names hold a hash of what is in them. */
const lasting = /^(\/gallery)?\/assets\//

// Everything else is a file or a page, which browsers may keep as long as it stands.
const tag = etag()
web.use(async (context, next) => {
  await next()
  const { status, headers } = context.res
  // A stream has no end that a tag could wait for, and parts of a file have no tag of their own.
  if (status !== 200 || headers.get('Content-Type')?.startsWith('text/event-stream')) return
  const keep = lasting.test(context.req.path) ? 'public, max-age=31536000, immutable' : 'no-cache'
  if (!headers.has('Cache-Control')) context.header('Cache-Control', keep)
  await tag(context, async () => {})
})

/** Serves the built app; added last, so that every other route goes before it. */
export function serveApp(folder: string): void {
  web.use('*', serveStatic({ root: folder }))
}
