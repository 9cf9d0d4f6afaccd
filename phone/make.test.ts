import { execFileSync, spawnSync } from 'node:child_process'
import { cpSync, existsSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, beforeAll, expect, it } from 'vitest'

const home = mkdtempSync(join(tmpdir(), 'wenvora-packages-'))
afterAll(() => rmSync(home, { recursive: true, force: true }))

const settings = join(home, 'company.json')
const environment = { ...process.env, WENVORA_SETTINGS: settings, PACKAGES_DIR: home }
const company = (values: object) => writeFileSync(settings, JSON.stringify(values))
const read = (path: string) => readFileSync(join(home, path), 'utf8')

beforeAll(() => {
  company({ officialIp: 'https://oa.example.cn/admin' })
  execFileSync('npm', ['run', 'packages'], { env: environment })
}, 120_000)
