import { createPrivateKey, createPublicKey, generateKeyPairSync, sign } from 'node:crypto'
import { existsSync, mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join, relative } from 'node:path'
import { installPackages, runPackage } from '../scripts/run.mjs'
import { zip } from './zip.mjs'

// Packs the app's pages into a signed update that installed iPhone apps can load. Makes the signing key when there is none.
const [keyFile, output = 'update.zip'] = process.argv.slice(2)
const settingsFile = process.env.WENVORA_SETTINGS
if (!keyFile || !settingsFile) {
  console.error('Usage: WENVORA_SETTINGS=company.json npm run update -- KEY_FILE [OUTPUT]')
  process.exit(1)
}

if (!existsSync(keyFile)) {
  const { privateKey } = generateKeyPairSync('ec', { namedCurve: 'P-256' })
  writeFileSync(keyFile, privateKey.export({ type: 'pkcs8', format: 'pem' }), { mode: 0o600 })
  console.log(`Made the key ${keyFile}. Keep it safe: whoever has it can change the app on every phone.`)
}
const key = createPrivateKey(readFileSync(keyFile))
const publicKey = createPublicKey(key).export({ type: 'spki', format: 'der' }).toString('base64')
if (JSON.parse(readFileSync(settingsFile, 'utf8')).updateKey !== publicKey) {
  console.error(`Phones accept updates signed with this key only when their package was made with this setting:
  "updateKey": "${publicKey}"`)
  process.exit(1)
}

installPackages()
const pages = mkdtempSync(join(tmpdir(), 'wenvora-update-'))
runPackage('vite', 'build', '--logLevel', 'warn', '--outDir', pages, '--emptyOutDir')
const files = readdirSync(pages, { recursive: true, withFileTypes: true })
  .filter((entry) => entry.isFile())
  .map((entry) => join(entry.parentPath, entry.name))
  .map((path) => [relative(pages, path).replaceAll('\\', '/'), readFileSync(path)])
rmSync(pages, { recursive: true })

// The signature is the comment at the package's end: 64 bytes in Base64.
const content = zip(files, 88)
writeFileSync(
  output,
  Buffer.concat([content, Buffer.from(sign('sha256', content, { key, dsaEncoding: 'ieee-p1363' }).toString('base64'))]),
)
console.log(`Wrote ${output}. Name its web address as the version's download address on the admin server.`)
