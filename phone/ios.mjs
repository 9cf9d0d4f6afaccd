import { cpSync, readdirSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { edit } from './edit.mjs'
import { permissions } from './permissions.mjs'

const escape = (text) => text.replace(/[&<>]/g, (sign) => ({ '&': '&amp;', '<': '&lt;', '>': '&gt;' })[sign])

/** Writes a value as property lists do. */
function plist(value) {
  if (typeof value === 'boolean') return value ? '<true/>' : '<false/>'
  if (typeof value === 'string') return `<string>${escape(value)}</string>`
  if (Array.isArray(value)) return `<array>${value.map(plist).join('')}</array>`
  return `<dict>${entries(value).join('')}</dict>`
}
const entries = (record) => Object.entries(record).map(([key, value]) => `\n\t<key>${key}</key>\n\t${plist(value)}`)
const document = (record) =>
  `<?xml version="1.0" encoding="UTF-8"?>\n<!DOCTYPE plist PUBLIC "-//Apple//DTD PLIST 1.0//EN" "http://www.apple.com/DTDs/PropertyList-1.0.dtd">\n<plist version="1.0">\n${plist(record)}\n</plist>\n`

/** Gives the generated Xcode project what the app and its plugins need beyond its pages. */
export function finishIos(project, { app, settings, plugins }) {
  const weChat = plugins.includes('@capgo/capacitor-wechat')
  const main = join(project, 'App/App')
  for (const name of ['AppDelegate.swift', 'SceneDelegate.swift']) {
    cpSync(join(import.meta.dirname, 'ios', name), join(main, name))
  }
  replacePicture(join(main, 'Assets.xcassets/AppIcon.appiconset'), 'icon.png', { platform: 'ios', size: '1024x1024' })
  replacePicture(join(main, 'Assets.xcassets/Splash.imageset'), 'splash.png')
  writeFileSync(join(main, 'App.entitlements'), document(entitlements(settings, plugins)))
  writeFileSync(join(main, 'PrivacyInfo.xcprivacy'), document(privacy(settings)))

  edit(join(main, 'Info.plist'), [
    ['<string>en</string>', '<string>zh_CN</string>'],
    // iPads run the app as a phone does.
    [/\t<key>UISupportedInterfaceOrientations~ipad<\/key>\s*<array>[^]*?<\/array>\n/g, ''],
    ['</dict>\n</plist>', `${entries(information(settings, weChat)).join('').slice(1)}\n</dict>\n</plist>`],
  ])
  edit(join(project, 'App/App.xcodeproj/project.pbxproj'), [
    ['CURRENT_PROJECT_VERSION = 1;', `CURRENT_PROJECT_VERSION = ${app.buildNumber};`],
    ['MARKETING_VERSION = 1.0;', `MARKETING_VERSION = ${app.appVersion};`],
    // Older ones lack much of what the pages need.
    ['IPHONEOS_DEPLOYMENT_TARGET = 15.0;', 'IPHONEOS_DEPLOYMENT_TARGET = 15.5;'],
    ['TARGETED_DEVICE_FAMILY = "1,2";', 'TARGETED_DEVICE_FAMILY = 1;'],
    [
      'CODE_SIGN_STYLE = Automatic;',
      [
        'CODE_SIGN_ENTITLEMENTS = App/App.entitlements;',
        'CODE_SIGN_STYLE = Automatic;',
        `DEVELOPMENT_TEAM = "${settings.appleTeam}";`,
        // WeChat's library adds methods to Apple's classes. Without the first flag they are left out, and the app ends
        // there; with it, a part written in C++ comes too.
        ...(weChat ? ['OTHER_LDFLAGS = ("$(inherited)", "-ObjC", "-lc++");'] : []),
      ].join('\n\t\t\t\t'),
    ],
    // The privacy manifest goes into the package beside this file.
    [
      /^.*\/\* config\.xml.*$/gm,
      (line) => `${line}\n${line.replaceAll('config.xml', 'PrivacyInfo.xcprivacy').replaceAll('2FAD976', '2FAD977')}`,
    ],
  ])
}

function replacePicture(folder, name, more = {}) {
  for (const file of readdirSync(folder)) rmSync(join(folder, file))
  cpSync(join(import.meta.dirname, 'ios', name), join(folder, name))
  const images = [{ filename: name, idiom: 'universal', ...more }]
  writeFileSync(
    join(folder, 'Contents.json'),
    JSON.stringify({ images, info: { author: 'xcode', version: 1 } }, null, 2),
  )
}

function information(settings, hasWeChat) {
  const reasons = permissions.flatMap(({ reason, ios }) => ios.map((key) => [key, reason]))
  const weChat = hasWeChat && {
    CFBundleURLTypes: [{ CFBundleURLName: 'weixin', CFBundleURLSchemes: [settings.weChatAppId] }],
    LSApplicationQueriesSchemes: ['weixin', 'weixinULAPI', 'weixinURLParamsAPI'],
  }
  return {
    ...Object.fromEntries(reasons),
    NSAppTransportSecurity: { NSAllowsArbitraryLoads: settings.plainHttp },
    CFBundleAllowMixedLocalizations: true,
    ITSAppUsesNonExemptEncryption: false,
    UIUserInterfaceStyle: 'Light',
    UIStatusBarStyle: 'UIStatusBarStyleDarkContent',
    ...weChat,
  }
}

function entitlements(settings, plugins) {
  return {
    ...(plugins.includes('@capacitor-community/apple-sign-in') && { 'com.apple.developer.applesignin': ['Default'] }),
    ...(settings.phonePush && { 'aps-environment': 'development' }),
    ...(settings.universalLink && {
      'com.apple.developer.associated-domains': [`applinks:${new URL(settings.universalLink).host}`],
    }),
  }
}

/**
 * What the app collects, always to do its work and under the user's name, and which watched interfaces it uses and why:
 * all by the codes of the App Store.
 */
const privacy = (settings) => ({
  NSPrivacyTracking: false,
  NSPrivacyTrackingDomains: [],
  NSPrivacyCollectedDataTypes: [
    'Name',
    'PhoneNumber',
    'EmailAddress',
    'UserID',
    'DeviceID',
    'PreciseLocation',
    'PhotosorVideos',
    'AudioData',
    'EmailsOrTextMessages',
    'OtherFinancialInfo',
    'OtherUserContent',
  ].map((type) => ({
    NSPrivacyCollectedDataType: `NSPrivacyCollectedDataType${type}`,
    NSPrivacyCollectedDataTypeLinked: true,
    NSPrivacyCollectedDataTypeTracking: false,
    NSPrivacyCollectedDataTypePurposes: ['NSPrivacyCollectedDataTypePurposeAppFunctionality'],
  })),
  NSPrivacyAccessedAPITypes: [
    ['FileTimestamp', 'C617.1', '3B52.1'],
    ['UserDefaults', 'CA92.1'],
    ...(settings.updateKey ? [['DiskSpace', 'E174.1']] : []),
  ].map(([category, ...reasons]) => ({
    NSPrivacyAccessedAPIType: `NSPrivacyAccessedAPICategory${category}`,
    NSPrivacyAccessedAPITypeReasons: reasons,
  })),
})
