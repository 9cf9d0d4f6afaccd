import { cpSync, existsSync, mkdirSync, readFileSync, rmSync, symlinkSync, writeFileSync } from 'node:fs'
import { dirname, join, resolve } from 'node:path'
import { installPackages, root, run, runPackage } from '../scripts/run.mjs'
import { finishAndroid } from './android.mjs'
import { finishIos } from './ios.mjs'

// Makes the Android and the Xcode project of the app, afresh each time, as a company's settings want them.

function fail(message) {
  console.error(message)
  process.exit(1)
}

const settingsFile = process.env.WENVORA_SETTINGS
if (!settingsFile) fail('Name the settings of your company: WENVORA_SETTINGS=company.json npm run packages')
const given = JSON.parse(readFileSync(settingsFile, 'utf8'))
if (!given.officialIp) fail(`${settingsFile} must name the admin server in "officialIp".`)
const plain = Object.keys(given).filter((name) => String(given[name]).startsWith('http:'))
if (plain.length && !given.plainHttp) {
  fail(`These settings use plain HTTP: ${plain.join(', ')}. Use https, or allow it with "plainHttp": true.`)
}
const googleServices = join(dirname(settingsFile), 'google-services.json')
if (given.phonePush && !existsSync(googleServices)) fail(`"phonePush" needs ${googleServices}.`)

installPackages()
globalThis.__WENVORA_SETTINGS__ = given
const { register } = await import('tsx/esm/api')
register()
const app = await import('../src/app/configuration.ts')
const { settings } = await import('../src/app/settings.ts')

// Tests make the projects in a folder of their own.
const home = resolve(process.env.PACKAGES_DIR ?? root)
if (home !== root) {
  mkdirSync(home, { recursive: true })
  cpSync(join(root, 'package.json'), join(home, 'package.json'))
  if (!existsSync(join(home, 'node_modules'))) symlinkSync(join(root, 'node_modules'), join(home, 'node_modules'))
}
runPackage('vite', 'build', '--logLevel', 'warn', '--outDir', join(home, 'dist'), '--emptyOutDir')

const configuration = {
  appId: app.applicationId,
  appName: app.appName,
  webDir: 'dist',
  backgroundColor: '#ededed',
  zoomEnabled: false,
  appendUserAgent: app.appName,
  // Calls to the phone carry passwords.
  loggingBehavior: 'none',
  android: { allowMixedContent: settings.plainHttp },
  plugins: {
    // Requests go through the phone itself: the admin server allows no foreign pages.
    CapacitorHttp: { enabled: true },
    SystemBars: { style: 'LIGHT' },
    PushNotifications: { presentationOptions: ['badge', 'sound', 'alert', 'banner', 'list'] },
    LocalNotifications: { smallIcon: 'ic_notification', iconColor: '#427CDF' },
    // Updates come when the admin server offers them; nothing is reported to anybody.
    CapacitorUpdater: {
      autoUpdate: 'off',
      updateUrl: '',
      statsUrl: '',
      channelUrl: '',
      httpsOnly: !settings.plainHttp,
    },
  },
}
writeFileSync(join(home, 'capacitor.config.json'), JSON.stringify(configuration, null, 2))

const version = JSON.parse(readFileSync(join(root, 'node_modules/@capacitor/android/package.json'), 'utf8')).version
for (const platform of ['android', 'ios']) {
  rmSync(join(home, platform), { recursive: true, force: true })
  // The CLI needs a newer Node.js than the rest.
  const packages = ['-p', 'node@24', '-p', `@capacitor/cli@${version}`]
  run('npx', ['-y', '--loglevel=error', ...packages, 'cap', 'add', platform], {
    cwd: home,
    stdio: ['ignore', 'ignore', 'inherit'],
  })
}

const options = { app, settings, googleServices: settings.phonePush && googleServices }
finishAndroid(join(home, 'android'), options)
finishIos(join(home, 'ios'), options)
console.log(`
Open ${join(home, 'android')} in Android Studio,
and  ${join(home, 'ios/App/App.xcodeproj')} in Xcode.`)
