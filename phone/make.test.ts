import { spawnSync } from 'node:child_process'
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, expect, it } from 'vitest'
import { isSigned, readEntry } from '../src/platform/packageCheck'

// All in one file, so that one after another builds the app: Vite allows no two builds at a time.

const home = mkdtempSync(join(tmpdir(), 'wenvora-packages-'))
afterAll(() => rmSync(home, { recursive: true, force: true }))

/** Runs a command with a company's settings; what it says when it can't. */
function run(settings: object, ...command: string[]): string {
  const file = join(home, 'company.json')
  writeFileSync(file, JSON.stringify(settings))
  const env = { ...process.env, WENVORA_SETTINGS: file, PACKAGES_DIR: home }
  const { status, stderr } = spawnSync(process.execPath, command, { env, encoding: 'utf8' })
  return status === 0 ? 'made' : stderr
}
const make = (settings: object) => run(settings, 'phone/make.mjs')

const read = (path: string) => readFileSync(join(home, path), 'utf8')
const picture = (path: string) => readFileSync(join(home, path)).toString('base64')

/** The value of a key in a property list, as it is written there. */
const entry = (list: string, key: string) =>
  new RegExp(`<key>${key}</key>\\s*(<[^]*?)(?=\\s*<key>|\\s*</dict>)`).exec(list)?.[1]

it('makes both projects with the version, the pictures and the permissions of the app', { timeout: 120_000 }, () => {
  expect(make({ officialIp: 'https://oa.example.cn/admin' })).toBe('made')

  const manifest = read('android/app/src/main/AndroidManifest.xml')
  expect(read('android/app/src/main/res/values/strings.xml')).toContain('<string name="app_name">Wenvora</string>')
  expect(read('android/app/build.gradle')).toMatch(/versionCode 348\s+versionName "2\.4\.004"/)
  expect(manifest).toContain('android:screenOrientation="portrait"')
  expect(manifest).toContain('android:usesCleartextTraffic="false"')
  for (const name of [
    'CAMERA',
    'RECORD_AUDIO',
    'ACCESS_FINE_LOCATION',
    'POST_NOTIFICATIONS',
    'REQUEST_INSTALL_PACKAGES',
  ])
    expect(manifest).toContain(`"android.permission.${name}"`)
  expect(read('android/app/src/main/res/mipmap-anydpi-v26/ic_launcher.xml')).toContain('ic_launcher_foreground')
  expect(read('android/app/src/main/res/values/styles.xml')).toContain('windowSplashScreenAnimatedIcon')

  const information = read('ios/App/App/Info.plist')
  const project = read('ios/App/App.xcodeproj/project.pbxproj')
  expect(entry(information, 'CFBundleDisplayName')).toBe('<string>Wenvora</string>')
  expect(entry(information, 'NSCameraUsageDescription')).toContain('用于拍摄打卡')
  expect(entry(information, 'NSMicrophoneUsageDescription')).toContain('用于录制语音')
  expect(entry(information, 'NSLocationWhenInUseUsageDescription')).toContain('用于考勤打卡')
  expect(entry(information, 'NSAllowsArbitraryLoads')).toContain('<false/>')
  expect(project.match(/MARKETING_VERSION = 2\.4\.004;/g)).toHaveLength(2)
  expect(project.match(/CURRENT_PROJECT_VERSION = 348;/g)).toHaveLength(2)
  expect(picture('ios/App/App/Assets.xcassets/AppIcon.appiconset/icon.png')).toBe(
    readFileSync('phone/ios/icon.png').toString('base64'),
  )
  expect(read('ios/App/App/SceneDelegate.swift')).toContain('UIInterfaceOrientation.portrait')

  for (const folder of ['android/app/src/main/assets', 'ios/App/App']) {
    const { plugins, loggingBehavior } = JSON.parse(read(`${folder}/capacitor.config.json`))
    expect(plugins).toMatchObject({
      CapacitorHttp: { enabled: true },
      CapacitorUpdater: { autoUpdate: 'off', statsUrl: '' },
    })
    expect(loggingBehavior).toBe('none')
    expect(read(`${folder}/public/index.html`)).toContain('<title>Wenvora</title>')
  }
})

it('allows plain HTTP only where a setting does', { timeout: 120_000 }, () => {
  const settings = { officialIp: 'http://oa.example.cn/admin', weChatAppId: 'wx0123456789abcdef' }
  expect(make({})).toContain('officialIp')
  expect(make(settings)).toContain('These settings use plain HTTP: officialIp')

  expect(make({ ...settings, plainHttp: true })).toBe('made')
  expect(read('android/app/src/main/AndroidManifest.xml')).toContain('android:usesCleartextTraffic="true"')
  expect(entry(read('ios/App/App/Info.plist'), 'NSAllowsArbitraryLoads')).toContain('<true/>')
  expect(read('android/app/src/main/java/com/wenvora/app/wxapi/WXEntryActivity.java')).toContain(
    'WechatResponseActivity',
  )
  expect(read('ios/App/App/Info.plist')).toContain('<string>wx0123456789abcdef</string>')
})

it('packs the pages into an update that the app accepts', { timeout: 60_000 }, async () => {
  const output = join(home, 'update.zip')
  const update = (settings: object) => run(settings, 'phone/update.mjs', join(home, 'key.pem'), output)
  const [, updateKey = ''] = /"updateKey": "(.+)"/.exec(update({})) ?? []
  expect(update({ updateKey })).toBe('made')
  const content = new Uint8Array(readFileSync(output))
  expect(await isSigned(content.buffer, updateKey)).toBe(true)
  const page = await readEntry(new Blob([content]), 'index.html')
  expect(new TextDecoder().decode(page)).toContain('<title>Wenvora</title>')
})
