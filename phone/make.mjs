import {
  cpSync,
  existsSync,
  mkdirSync,
  readdirSync,
  readFileSync,
  renameSync,
  rmSync,
  symlinkSync,
  writeFileSync,
} from 'node:fs'
import { dirname, join, resolve } from 'node:path'
import { root, run, runPackage } from '../scripts/run.mjs'
import { finishAndroid } from './android.mjs'
import { fail, readCompany } from './company.mjs'
import { finishIos } from './ios.mjs'
import { mendPlugins } from './mends.mjs'

// Makes the Android and the Xcode project of the app, afresh each time, as a company's settings want them.

const { file, settings, app } = await readCompany('npm run packages')
// Android allows no "-" in an id, Apple no "_".
if (!/^[a-z][a-z\d]*(\.[a-z][a-z\d]*)+$/i.test(settings.applicationId)) {
  fail('"applicationId" takes letters and digits, parted by dots, such as "cn.example.oa".')
}
const googleServices = join(dirname(file), 'google-services.json')
const androidPush = settings.phonePush && existsSync(googleServices)
const iPhoneWeChat = settings.weChatAppId && settings.universalLink

// Tests make the projects in a folder of their own.
const home = resolve(process.env.PACKAGES_DIR ?? root)
const platforms = ['android', 'ios']

// Who loses the key of a published app can never update it again.
const keys = platforms
  .filter((platform) => existsSync(join(home, platform)))
  .flatMap((platform) => readdirSync(join(home, platform), { recursive: true, withFileTypes: true }))
  .filter((entry) => entry.isFile() && /\.(jks|keystore|p12)$/i.test(entry.name))
  .map((entry) => join(entry.parentPath, entry.name))
if (keys.length) fail(`Both folders are made afresh. Move these signing keys elsewhere first:\n${keys.join('\n')}`)

if (home !== root) {
  mkdirSync(home, { recursive: true })
  cpSync(join(root, 'package.json'), join(home, 'package.json'))
  if (!existsSync(join(home, 'node_modules'))) symlinkSync(join(root, 'node_modules'), join(home, 'node_modules'))
}
const pages = 'dist-company'

/** Plugins that not every package carries: what nobody uses only raises questions when a store reviews the app. */
const needed = {
  '@capacitor/push-notifications': { android: androidPush, ios: settings.phonePush },
  '@capgo/capacitor-wechat': { android: settings.weChatAppId, ios: iPhoneWeChat },
  '@capgo/capacitor-updater': { android: false, ios: settings.updateKey },
  // Apple wants its own sign-in only where WeChat's stands.
  '@capacitor-community/apple-sign-in': { android: false, ios: iPhoneWeChat || settings.weChatQrScript },
  // On iPhones it knows private addresses, which the App Store refuses.
  'capacitor-native-settings': { android: true, ios: false },
  // Android's web view makes room for the keyboard by itself.
  '@capacitor/keyboard': { android: false, ios: true },
}
const { dependencies, description } = JSON.parse(readFileSync(join(root, 'package.json'), 'utf8'))
const pluginsOf = (platform) => Object.keys(dependencies).filter((name) => needed[name]?.[platform] ?? true)

// The old projects stay until the new ones are complete.
const unfinished = (platform) => `${platform}.new`
const configuration = {
  appId: settings.applicationId,
  appName: app.appName,
  webDir: pages,
  backgroundColor: '#ededed',
  zoomEnabled: false,
  appendUserAgent: app.appName,
  // Calls to the phone carry passwords.
  loggingBehavior: 'none',
  android: {
    path: unfinished('android'),
    includePlugins: pluginsOf('android'),
    allowMixedContent: settings.plainHttp,
  },
  ios: {
    path: unfinished('ios'),
    includePlugins: pluginsOf('ios'),
    // AppDelegate hands over what comes, so that the tap on a notice which starts the app counts too, and once.
    handleApplicationNotifications: false,
  },
  plugins: {
    // Requests go through the phone itself: the admin server allows no foreign pages.
    CapacitorHttp: { enabled: true },
    SystemBars: { style: 'LIGHT' },
    // While the app is in front, it shows by itself what has come.
    PushNotifications: { presentationOptions: [] },
    LocalNotifications: { smallIcon: 'ic_notification', iconColor: '#427CDF' },
    // Updates come when the admin server offers them; nothing is reported to anybody. The app fetches and checks them
    // itself, so the plugin gets files of the phone, which aren't https.
    CapacitorUpdater: { autoUpdate: 'off', updateUrl: '', statsUrl: '', channelUrl: '', httpsOnly: false },
  },
}
const configurationFile = join(home, 'capacitor.config.json')
writeFileSync(configurationFile, JSON.stringify(configuration, null, 2))

const { version } = JSON.parse(readFileSync(join(root, 'node_modules/@capacitor/android/package.json'), 'utf8'))
// The CLI needs a newer Node.js than the rest.
const packages = ['-p', 'node@24', '-p', `@capacitor/cli@${version}`]
const capacitor = (...command) =>
  run('npx', ['-y', '--loglevel=error', ...packages, 'cap', ...command], {
    cwd: home,
    stdio: ['ignore', 'ignore', 'inherit'],
  })
// While there are no pages yet, the CLI adds a project without starting Gradle, which would take minutes for nothing.
rmSync(join(home, pages), { recursive: true, force: true })
for (const platform of platforms) {
  rmSync(join(home, unfinished(platform)), { recursive: true, force: true })
  capacitor('add', platform)
}
runPackage('vite', 'build', '--logLevel', 'warn', '--outDir', join(home, pages), '--emptyOutDir')
capacitor('sync')
rmSync(configurationFile)

mendPlugins()
finishAndroid(join(home, unfinished('android')), {
  app,
  settings,
  description,
  googleServices: androidPush && googleServices,
})
finishIos(join(home, unfinished('ios')), { app, settings, plugins: pluginsOf('ios') })
for (const platform of platforms) {
  rmSync(join(home, platform), { recursive: true, force: true })
  renameSync(join(home, unfinished(platform)), join(home, platform))
}
if (settings.phonePush && !androidPush) console.log(`No push messages on Android: there is no ${googleServices}.`)
if (settings.weChatAppId && !iPhoneWeChat) console.log('No WeChat on iPhones: the settings give no "universalLink".')
console.log(`
Open ${join(home, 'android')} in Android Studio,
and  ${join(home, 'ios/App/App.xcodeproj')} in Xcode.`)
