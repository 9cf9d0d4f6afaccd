import { createPrivateKey, createPublicKey, generateKeyPairSync, sign } from 'node:crypto'
import { existsSync, mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join, relative } from 'node:path'
import { runPackage } from '../scripts/run.mjs'
import { fail, readCompany } from './company.mjs'
import { zip } from './zip.mjs'

// Packs the app's pages into a signed update that installed iPhone apps can load. Makes the signing key when there is none.
const [keyFile, output = 'update.zip'] = process.argv.slice(2)
if (!keyFile) fail('Usage: WENVORA_SETTINGS=company.json npm run update -- KEY_FILE [OUTPUT]')
const { settings, app } = await readCompany('npm run update -- KEY_FILE')

if (!existsSync(keyFile)) {
  // A new key would make updates that no phone accepts.
  if (settings.updateKey) fail(`${keyFile} isn't there. Name the key that the "updateKey" of your settings belongs to.`)
  const { privateKey } = generateKeyPairSync('ec', { namedCurve: 'P-256' })
  writeFileSync(keyFile, privateKey.export({ type: 'pkcs8', format: 'pem' }), { mode: 0o600 })
  console.log(`Made the key ${keyFile}. Keep it safe: whoever has it can change the app on every phone.`)
}
const key = createPrivateKey(readFileSync(keyFile))
const publicKey = createPublicKey(key).export({ type: 'spki', format: 'der' }).toString('base64')
if (settings.updateKey !== publicKey) {
  fail(`Phones accept updates signed with this key only when their package was made with this setting:
  "updateKey": "${publicKey}"`)
}

const pages = mkdtempSync(join(tmpdir(), 'wenvora-update-'))
runPackage('vite', 'build', '--logLevel', 'warn', '--outDir', pages, '--emptyOutDir')
const files = readdirSync(pages, { recursive: true, withFileTypes: true })
  .filter((entry) => entry.isFile())
  .map((entry) => join(entry.parentPath, entry.name))
  .map((path) => [relative(pages, path).replaceAll('\\', '/'), readFileSync(path)])
rmSync(pages, { recursive: true })

// The comment at the package's end: the build in 10 digits, and the signature of all before it, 64 bytes in Base64.
const build = Buffer.from(String(app.buildNumber).padStart(10, '0'))
const content = Buffer.concat([zip(files, build.length + 88), build])
const signature = sign('sha256', content, { key, dsaEncoding: 'ieee-p1363' }).toString('base64')
writeFileSync(output, Buffer.concat([content, Buffer.from(signature)]))
console.log(`Wrote ${output}. Name its web address as the version's download address on the admin server.`)
