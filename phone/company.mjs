import { readFileSync } from 'node:fs'
import { installPackages } from '../scripts/run.mjs'

export function fail(message) {
  console.error(message)
  process.exit(1)
}

function read(file) {
  try {
    return JSON.parse(readFileSync(file, 'utf8'))
  } catch (error) {
    fail(`The settings can't be read from ${file}: ${error.message}`)
  }
}

const isWebAddress = (text) => /^https?:\/\//.test(text) && URL.canParse(text)

/**
 * Reads the settings of the company that WENVORA_SETTINGS names, as its app is built with them. Packages and updates
 * share it, so that neither leaves the company's phones without their server.
 */
export async function readCompany(command) {
  const file = process.env.WENVORA_SETTINGS
  if (!file) fail(`Name the settings of your company: WENVORA_SETTINGS=company.json ${command}`)
  const given = read(file)
  if (!given.officialIp) fail(`${file} must name the admin server in "officialIp".`)
  for (const name of ['officialIp', 'universalLink']) {
    if (given[name] && !isWebAddress(given[name])) {
      fail(`"${name}" takes a web address, such as "https://oa.example.cn/app/", not "${given[name]}".`)
    }
  }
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
