import { createServer } from 'node:net'
import { buildPages, installPackages, root } from './run.mjs'

const port = Number(process.env.PORT ?? 8080)
const host = process.env.HOST ?? '127.0.0.1'
const isFree = await new Promise((resolve) => {
  const probe = createServer().once('error', ({ code }) => resolve(code !== 'EADDRINUSE'))
  probe.listen(port, host, () => probe.close(() => resolve(true)))
})
if (!isFree) {
  const address = `http://${host === '0.0.0.0' ? 'localhost' : host}:${port}`
  const page = await fetch(address, { signal: AbortSignal.timeout(3000) }).then((answer) => answer.text(), String)
  const who = page.includes('<title>Wenvora</title>')
    ? `Wenvora runs already: open ${address}\nStop it first to build it afresh.`
    : `Port ${port} is taken by another program.`
  console.error(`${who} To start a server beside it, give it a port and a folder of its own in PORT and DATA_DIR.`)
  process.exit(1)
}

installPackages()
process.chdir(root)
await import('tsx')
// Another server may show the built pages: where it has the folder, nothing is built.
await import('../server/openRecords.ts')
buildPages()
console.log(`
Sign in with one of these phone numbers; everybody's password is wenvora123

  13800000001  陈晓岚  administrator of 远山贸易
  13800000002  周明远  leader
  13800000003  林小雨  staff
  13800000009  王一凡  accounts in two companies
  13800000011  何青    administrator of 青禾设计
`)

// npm hands a signal to its shell alone: the server ends when that has gone.
const { ppid } = process
if (process.env.npm_lifecycle_event) setInterval(() => process.ppid === ppid || process.exit(), 300).unref()
await import('../server/main.ts')
