/*
 * Runs the commands that make the projects and the update, as a company would, and reads the files
 * they leave. One temporary folder holds the settings, both projects and the keys for all three
 * tests, so their order counts: the first needs google-services.json to be absent, and the second
 * writes it. The commands and some files are named relative to the working directory, which must
 * be the root of the repository.
 */
import { spawnSync } from 'node:child_process'
import { existsSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, expect, it } from 'vitest'
import { buildNumber } from '../src/app/configuration'
import { readEntry, signedBuild } from '../src/platform/packageCheck'

// All in one file, so that one after another builds the app: Vite allows no two builds at a time.

const home = mkdtempSync(join(tmpdir(), 'wenvora-packages-'))
// The commands link node_modules into this folder; removing it takes away the link, not the
// packages behind it.
afterAll(() => rmSync(home, { recursive: true, force: true }))

/** Runs a command with a company's settings; what it says when it can't, or which parts it has left out. */
function run(settings: object, ...command: string[]): string {
  // Each call writes the settings anew, so nothing carries over from the call before except the
  // files made.
  const file = join(home, 'company.json')
  writeFileSync(file, JSON.stringify(settings))
  const env = { ...process.env, WENVORA_SETTINGS: file, PACKAGES_DIR: home }
  // A process of its own, because a refused setting ends the command with `process.exit`, which
  // would end the tests too.
  const { status, stdout, stderr } = spawnSync(process.execPath, command, { env, encoding: 'utf8' })
  // Lines that begin with "No " tell what was left out, so a bare "made" also proves that nothing
  // was.
  return status === 0 ? ['made', ...(stdout.match(/^No .*/gm) ?? [])].join('\n') : stderr
}
const make = (settings: object) => run(settings, 'phone/make.mjs')

/**
 * With https, so that the check for plain HTTP doesn't stop the tests that are about something
 * else.
 */
const officialIp = 'https://oa.example.cn/admin'

const read = (path: string) => readFileSync(join(home, path), 'utf8')
/**
 * As base64, two pictures can be compared whole, and a difference is still printable.
 */
const picture = (path: string) => readFileSync(join(home, path)).toString('base64')

/** The value of a key in a property list, as it is written there. */
const entry = (list: string, key: string) =>
  new RegExp(`<key>${key}</key>\\s*(<[^]*?)(?=\\s*<key>|\\s*</dict>)`).exec(list)?.[1]

/** Which of the plugins that not every package needs are in both projects. */
const plugins = () =>
  ['android/app/capacitor.build.gradle', 'ios/App/CapApp-SPM/Package.swift'].map((path) => [
    ...new Set(read(path).match(/push-notifications|wechat|updater|keyboard|apple-sign-in|native-settings/g)),
  ])

// The time limit is far above Vitest's usual five seconds, because this builds the pages and runs
// the Capacitor CLI.
it('makes both projects with the version, the pictures and the permissions of the app', { timeout: 120_000 }, () => {
  // Each of the two gets push messages or WeChat, as far as the settings suffice.
  const left =
    /^made\nNo push messages on Android: .*google-services\.json\.\nNo WeChat on iPhones: .*"universalLink"\.$/
  // Push messages on Android lack google-services.json beside the settings, and WeChat on iPhones
  // lacks a universal link. Both are left out with a notice, while the command still succeeds.
  expect(make({ officialIp, phonePush: true, weChatAppId: 'wx1' })).toMatch(left)

  const manifest = read('android/app/src/main/AndroidManifest.xml')
  expect(read('android/app/src/main/res/values/strings.xml')).toContain('<string name="app_name">Wenvora</string>')
  // Written out rather than imported, so these numbers, and those for Xcode below, must follow
  // each new version of the app.
  expect(read('android/app/build.gradle')).toMatch(/versionCode 348\s+versionName "2\.4\.004"/)
  expect(manifest).toContain('android:screenOrientation="portrait"')
  expect(manifest).toContain('android:usesCleartextTraffic="false"')
  expect(read('android/app/src/main/res/values/strings.xml')).toContain('name="app_description">定位考勤')
  for (const name of [
    'CAMERA',
    'RECORD_AUDIO',
    'ACCESS_FINE_LOCATION',
    'POST_NOTIFICATIONS',
    'REQUEST_INSTALL_PACKAGES',
  ])
    expect(manifest).toContain(`"android.permission.${name}"`)
  expect(manifest).not.toContain('EXTERNAL_STORAGE')
  expect(read('android/app/src/main/res/mipmap-anydpi-v26/ic_launcher.xml')).toContain('ic_launcher_foreground')
  expect(read('android/app/src/main/res/values/styles.xml')).toContain('windowSplashScreenAnimatedIcon')

  // Android's list comes first, in the order in which the generated file names the plugins. WeChat
  // needs only its id there, and push messages on iPhones need no file from Google; without an
  // update key neither has the updater.
  expect(plugins()).toEqual([
    ['wechat', 'native-settings'],
    ['keyboard', 'push-notifications'],
  ])

  const information = read('ios/App/App/Info.plist')
  const project = read('ios/App/App.xcodeproj/project.pbxproj')
  expect(entry(information, 'CFBundleDisplayName')).toBe('<string>Wenvora</string>')
  expect(entry(information, 'NSCameraUsageDescription')).toContain('用于拍摄打卡')
  expect(entry(information, 'NSMicrophoneUsageDescription')).toContain('用于录制语音')
  expect(entry(information, 'NSLocationWhenInUseUsageDescription')).toContain('用于考勤打卡')
  expect(entry(information, 'NSAllowsArbitraryLoads')).toContain('<false/>')
  // Twice, for the Debug and the Release settings of the app. The deployment target below stands
  // in those of the whole project too, which makes four.
  expect(project.match(/MARKETING_VERSION = 2\.4\.004;/g)).toHaveLength(2)
  expect(project.match(/CURRENT_PROJECT_VERSION = 348;/g)).toHaveLength(2)
  expect(picture('ios/App/App/Assets.xcassets/AppIcon.appiconset/icon.png')).toBe(
    readFileSync('phone/ios/icon.png').toString('base64'),
  )
  expect(project.match(/IPHONEOS_DEPLOYMENT_TARGET = 15\.5;/g)).toHaveLength(4)
  expect(read('ios/App/App/SceneDelegate.swift')).toContain('UIInterfaceOrientation.portrait')
  expect(read('ios/App/App/PrivacyInfo.xcprivacy')).toContain('NSPrivacyCollectedDataTypePreciseLocation')

  // make.mjs deletes its own configuration file after the sync, so the copies inside the projects
  // are what can be checked.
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

// Gives every setting that the first test leaves out, so that each optional plugin ends up in at
// least one project.
it('makes both for a company with an id, push messages, WeChat and updates of its own', { timeout: 120_000 }, () => {
  const settings = {
    officialIp: 'http://oa.example.cn/admin',
    applicationId: 'cn.example.oa',
    phonePush: true,
    updateKey: 'a key',
    weChatAppId: 'wx0123456789abcdef',
    universalLink: 'https://oa.example.cn/app/',
  }

  expect(make({})).toContain('officialIp')
  expect(make(settings)).toContain('These settings use plain HTTP: officialIp')
  expect(make({ ...settings, plainHttp: true, universalLink: 'oa.example.cn' })).toContain('"universalLink" takes')
  // make.mjs only looks whether the file exists and copies it, so an empty object will do.
  writeFileSync(join(home, 'google-services.json'), '{}')
  expect(make({ ...settings, plainHttp: true, applicationId: 'cn.my-company' })).toContain('applicationId')
  expect(make({ ...settings, plainHttp: true })).toBe('made')
  // With the universal link WeChat comes to iPhones, and Apple's sign-in with it. The updater is
  // for iPhones only, and native-settings for Android only.
  expect(plugins()).toEqual([
    ['push-notifications', 'wechat', 'native-settings'],
    ['apple-sign-in', 'keyboard', 'push-notifications', 'updater', 'wechat'],
  ])

  const manifest = read('android/app/src/main/AndroidManifest.xml')
  const java = 'android/app/src/main/java/cn/example/oa'
  expect(manifest).toContain('android:usesCleartextTraffic="true"')
  expect(manifest).toContain('<package android:name="com.tencent.mm" />')
  expect(read(`${java}/MainActivity.java`)).toMatch(/^package cn\.example\.oa;/)
  // The activities belong in "wxapi" below the company's own id, not below the id in the template
  // of MainActivity.
  expect(read(`${java}/wxapi/WXEntryActivity.java`)).toMatch(/^package cn\.example\.oa\.wxapi;/)
  // The digit shows that the version came over from the plugin's Gradle file with the name.
  expect(read('android/app/build.gradle')).toMatch(/wechat-sdk-android-without-mta:\d/)

  const information = read('ios/App/App/Info.plist')
  expect(entry(information, 'NSAllowsArbitraryLoads')).toContain('<true/>')
  expect(information).toContain('<string>wx0123456789abcdef</string>')
  const project = read('ios/App/App.xcodeproj/project.pbxproj')
  expect(project).toContain('PRODUCT_BUNDLE_IDENTIFIER = cn.example.oa;')
  // The flags are written beside each signing style, once for Debug and once for Release.
  expect(project.match(/OTHER_LDFLAGS = \("\$\(inherited\)", "-ObjC", "-lc\+\+"\);/g)).toHaveLength(2)
  expect(read('ios/App/App/App.entitlements')).toMatch(/applesignin[^]*applinks:oa\.example\.cn/)
  // Disk space is declared only when there is an update key.
  expect(read('ios/App/App/PrivacyInfo.xcprivacy')).toContain('NSPrivacyAccessedAPICategoryDiskSpace')

  // These are the packages of the repository itself, so what is checked here outlasts the
  // temporary folder.
  const weChat = 'node_modules/@capgo/capacitor-wechat/ios/Sources/CapacitorWechatPlugin'
  expect(readFileSync(`${weChat}/CapacitorWechat+Operations.swift`, 'utf8')).not.toContain('sendAuthReq')
  expect(readFileSync('node_modules/@capacitor-community/apple-sign-in/Package.swift', 'utf8')).toContain('.iOS(.v15)')
  const requests = 'node_modules/@capacitor/android/capacitor/src/main/java/com/getcapacitor/plugin/util'
  expect(readFileSync(`${requests}/HttpRequestHandler.java`, 'utf8')).toContain('headers.remove("x-wenvora-wait")')

  // Folders that hold a signing key stay as they are.
  const key = join(home, 'android/app/release.jks')
  // The ending of the name is what counts, so an empty file is enough. It stays in the shared
  // folder, and any later call of `make` there would be refused as well.
  writeFileSync(key, '')
  expect(make({ officialIp })).toContain(key)
  expect(existsSync(key)).toBe(true)
})

it('packs the pages into an update that the app accepts', { timeout: 60_000 }, async () => {
  const output = join(home, 'update.zip')
  const update = (settings: object, key = 'key.pem') => run(settings, 'phone/update.mjs', join(home, key), output)
  expect(update({})).toContain('officialIp')
  // `run` hands back the error output only of a command that failed, so the key is read from the
  // refusal of settings without one. The successful call below uses it with the same key.pem.
  const [, updateKey = ''] = /"updateKey": "(.+)"/.exec(update({ officialIp })) ?? []
  // No call has made lost.pem, so the key in the settings has no file to go with it, and the
  // message must name the file.
  expect(update({ officialIp, updateKey }, 'lost.pem')).toContain('lost.pem')
  expect(update({ officialIp, updateKey })).toBe('made')
  // Copied into an array of its own, because the buffer behind a Node.js Buffer can be larger than
  // the file, and `signedBuild` gets that whole buffer.
  const content = new Uint8Array(readFileSync(output))
  // Goes through the app's own check, so the packing command and the app can't drift apart in
  // their format.
  expect(await signedBuild(content.buffer, updateKey)).toBe(buildNumber)
  const page = await readEntry(new Blob([content]), 'index.html')
  expect(new TextDecoder().decode(page)).toContain('<title>Wenvora</title>')
})
