import { readFileSync } from 'node:fs'
import { installPackages } from '../scripts/run.mjs'

export function fail(message) {
  console.error(message)
  process.exit(1)
}

/**
 * Reads the settings of the company that WENVORA_SETTINGS names, as its app is built with them. Packages and updates
 * share it, so that neither leaves the company's phones without their server.
 */
export async function readCompany(command) {
  const file = process.env.WENVORA_SETTINGS
  if (!file) fail(`Name the settings of your company: WENVORA_SETTINGS=company.json ${command}`)
  const given = JSON.parse(readFileSync(file, 'utf8'))
  if (!given.officialIp) fail(`${file} must name the admin server in "officialIp".`)
  const plain = Object.keys(given).filter((name) => String(given[name]).startsWith('http:'))
  if (plain.length && !given.plainHttp) {
    fail(`These settings use plain HTTP: ${plain.join(', ')}. Use https, or allow it with "plainHttp": true.`)
  }

  installPackages()
  globalThis.__WENVORA_SETTINGS__ = given
  const { register } = await import('tsx/esm/api')
  register()
  const { settings } = await import('../src/app/settings.ts')
  return { file, settings, app: await import('../src/app/configuration.ts') }
}
