import { buildPages, installPackages, root } from './run.mjs'

installPackages()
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
process.chdir(root)
await import('tsx')
await import('../server/main.ts')
