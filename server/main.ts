import { readdirSync } from 'node:fs'
import { join } from 'node:path'
import { fail } from './openRecords.ts'

const port = Number(process.env.PORT ?? 8080)
const hostname = process.env.HOST ?? '127.0.0.1'

const { serve } = await import('@hono/node-server')
const { serveStatic } = await import('@hono/node-server/serve-static')
const { serveApp, web } = await import('./core/http.ts')

// Each area registers its handlers and, in a fresh data folder, its seed records when it is loaded.
const areas = join(import.meta.dirname, 'areas')
for (const file of readdirSync(areas).sort()) {
  if (file.endsWith('.ts') && !file.endsWith('.test.ts')) await import(`./areas/${file}`)
}
// The gallery is there once somebody has built it, for looking at the controls and for tests.
web.use('/gallery/*', (call, next) =>
  serveStatic({ root: 'dist-gallery', rewriteRequestPath: (path) => path.slice('/gallery'.length) })(call, next),
)
serveApp('dist')

const server = serve(
  // Long texts travel in the query, because the production server reads them there.
  { fetch: web.fetch, port, hostname, serverOptions: { maxHeaderSize: 1024 * 1024 } },
  (address) =>
    console.log(`Wenvora listens: open http://${hostname === '0.0.0.0' ? 'localhost' : hostname}:${address.port}`),
)
server.on('error', (error: NodeJS.ErrnoException) =>
  fail(
    error.code === 'EADDRINUSE'
      ? `Port ${port} is taken. Stop the program that uses it, or choose another in PORT.`
      : `The server can't start: ${error.message}`,
  ),
)
