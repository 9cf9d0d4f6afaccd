import { spawnSync } from 'node:child_process'
import { existsSync, lstatSync, statSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { fileURLToPath } from 'node:url'

export const root = join(dirname(fileURLToPath(import.meta.url)), '..')

/** Runs a command in the project's folder and ends the script when it fails. */
export function run(command, args, options = {}) {
  const result = spawnSync(command, args, { cwd: root, stdio: 'inherit', ...options })
  if (result.error) console.error(`${command} can't be run: ${result.error.message}`)
  if (result.status !== 0) process.exit(result.status ?? 1)
}

/** Runs a program of an installed package. */
export function runPackage(name, ...args) {
  run(process.execPath, [join(root, 'node_modules/.bin', name), ...args])
}

/** Installs the packages when they are missing or older than the lock file. */
export function installPackages() {
  const folder = lstatSync(join(root, 'node_modules'), { throwIfNoEntry: false })
  // A link leads to another checkout's packages: an installation through it would empty that one.
  if (folder?.isSymbolicLink()) return
  const installed = join(root, 'node_modules/.package-lock.json')
  const lock = join(root, 'package-lock.json')
  if (existsSync(installed) && statSync(installed).mtimeMs >= statSync(lock).mtimeMs) return
  const [major] = process.versions.node.split('.')
  if (Number(major) < 20) {
    console.error(`Wenvora needs Node.js 20.19 or newer; this is ${process.version}.`)
    process.exit(1)
  }
  console.log('Installing packages …')
  run('npm', ['ci', '--no-audit', '--no-fund', '--loglevel=error'])
}

/** Builds what the development server shows, whatever company's settings the shell still names. */
export function buildPages({ gallery = false } = {}) {
  delete process.env.WENVORA_SETTINGS
  runPackage('vite', 'build', '--logLevel', 'warn')
  if (gallery) runPackage('vite', 'build', '--logLevel', 'warn', '--config', 'vite.gallery.config.ts')
}
