import { serveStatic } from '@hono/node-server/serve-static'
import { Hono } from 'hono'
import { cors } from 'hono/cors'
import type { ContentfulStatusCode } from 'hono/utils/http-status'
import { adminPaths } from '../../src/app/endpointPaths.ts'
import { Call, handlerOf, HttpStatus, Refused } from './calls.ts'

/** The whole server as one web application: areas add routes of their own (the bucket, push, test pages) to it. */
export const web = new Hono()

// The app on a phone runs on an origin of its own.
web.use('*', cors())

const namesByPath = new Map<string, string[]>()
for (const [name, path] of Object.entries(adminPaths)) namesByPath.set(path, [...(namesByPath.get(path) ?? []), name])

/** Reads query and body of a request into one record of parameters, and its files beside them. */
async function readCall(request: Request): Promise<Call> {
  const url = new URL(request.url)
  const values: Record<string, unknown> = Object.fromEntries(url.searchParams)
  const files: Record<string, File> = {}
  const type = request.headers.get('content-type') ?? ''
  if (request.method === 'POST' && type.includes('application/json')) {
    Object.assign(values, await request.json())
  } else if (request.method === 'POST' && type.includes('form')) {
    for (const [name, value] of await request.formData()) {
      if (value instanceof File) files[name] = value
      else values[name] = value
    }
  }
  return new Call(values, files, url.origin)
}

web.all('/admin/*', async (context, next) => {
  const path = context.req.path.slice('/admin'.length)
  const names = namesByPath.get(path)
  if (!names) return next()
  const handler = names.map(handlerOf).find(Boolean)
  if (!handler) return context.json({ ret: -1, msg: '该功能正在开发中...' })
  try {
    const answer = await handler(await readCall(context.req.raw))
    if (answer instanceof Response) return answer
    return typeof answer === 'string' ? context.text(answer) : context.json(answer as object)
  } catch (error) {
    if (error instanceof Refused) return context.json(error.answer)
    if (error instanceof HttpStatus) return context.text(error.message, error.status as ContentfulStatusCode)
    // The path only: queries carry passwords.
    console.error(`${path} failed:`, error)
    return context.text('', 500)
  }
})

/** Serves the built app; added last, so that every other route goes before it. */
export function serveApp(folder: string): void {
  web.use('*', serveStatic({ root: folder }))
}
