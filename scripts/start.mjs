import { buildPages, installPackages, run } from './run.mjs'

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
run(process.execPath, ['--import', 'tsx', 'server/main.ts'])
