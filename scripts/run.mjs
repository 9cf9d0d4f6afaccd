import { spawnSync } from 'node:child_process'
import { existsSync, lstatSync, readFileSync, statSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { fileURLToPath } from 'node:url'

export const root = join(dirname(fileURLToPath(import.meta.url)), '..')

// As "engines" in package.json says it.
const [major, minor] = process.versions.node.split('.').map(Number)
if (!(major === 20 ? minor >= 19 : major === 22 ? minor >= 12 : major > 22)) {
  console.error(`Wenvora needs Node.js 20.19 or newer of version 20, or 22.12 or newer; this is ${process.version}.`)
  process.exit(1)
}

/** Runs a command in the project's folder and ends the script when it fails. */
export function run(command, args, options = {}) {
  // On Windows, npm and npx are batch files, which only a shell starts.
  const shell = process.platform === 'win32' && ['npm', 'npx'].includes(command)
  const result = spawnSync(command, args, { cwd: root, stdio: 'inherit', shell, ...options })
  if (result.error) console.error(`${command} can't be run: ${result.error.message}`)
  if (result.status !== 0) process.exit(result.status ?? 1)
}

/** Runs the program of an installed package, which has its name. */
export function runPackage(name, ...args) {
  const folder = join(root, 'node_modules', name)
  const { bin } = JSON.parse(readFileSync(join(folder, 'package.json'), 'utf8'))
  run(process.execPath, [join(folder, bin[name] ?? bin), ...args])
}

/** Installs the packages when they are missing or older than the lock file. */
export function installPackages() {
  const folder = lstatSync(join(root, 'node_modules'), { throwIfNoEntry: false })
  // A link leads to another checkout's packages: an installation through it would empty that one.
  if (folder?.isSymbolicLink()) return
  const installed = join(root, 'node_modules/.package-lock.json')
  const lock = join(root, 'package-lock.json')
  if (existsSync(installed) && statSync(installed).mtimeMs >= statSync(lock).mtimeMs) return
  console.log('Installing packages …')
  run('npm', ['ci', '--no-audit', '--no-fund', '--loglevel=error'])
}

/** Builds what the development server shows, whatever company's settings the shell still names. */
export function buildPages({ gallery = false } = {}) {
  delete process.env.WENVORA_SETTINGS
  runPackage('vite', 'build', '--logLevel', 'warn')
  if (gallery) runPackage('vite', 'build', '--logLevel', 'warn', '--config', 'vite.gallery.config.ts')
}
