/*
 * Turns the Android project that the Capacitor CLI has generated into the company's own: pictures,
 * main activity, version, permissions and, if the settings name its id, WeChat. Texts are changed
 * through `edit`, which throws when one is missing, so each must match the generated file to the
 * space. It takes a fresh project, since a first run uses up texts such as
 * android:allowBackup="true".
 */
import { cpSync, mkdirSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { root } from '../scripts/run.mjs'
import { edit } from './edit.mjs'
import { permissions } from './permissions.mjs'

/** Gives the generated Android project what the app needs beyond its pages. */
export function finishAndroid(project, { app, settings, description, googleServices }) {
  const main = join(project, 'app/src/main')
  // "cn.example.oa" leads to java/cn/example/oa, the folder that fits the package of the classes
  // written below.
  const java = join(main, 'java', ...settings.applicationId.split('.'))

  for (const folder of readdirSync(join(main, 'res'))) {
    // The pictures of the template; ours are drawn for every density.
    if (/^(drawable|mipmap)/.test(folder)) rmSync(join(main, 'res', folder), { recursive: true })
  }
  // Without `force` this throws if the template no longer has the file. All removals come before
  // the copy, which may bring files of the same names.
  rmSync(join(main, 'res/values/ic_launcher_background.xml'))
  cpSync(join(import.meta.dirname, 'android/res'), join(main, 'res'), { recursive: true })
  const activity = readFileSync(join(import.meta.dirname, 'android/MainActivity.java'), 'utf8')
  // Replaces the first mention only, which is the package line.
  writeFileSync(join(java, 'MainActivity.java'), activity.replace('com.wenvora.app', settings.applicationId))
  if (googleServices) cpSync(googleServices, join(project, 'app/google-services.json'))

  edit(join(project, 'app/build.gradle'), [
    ['versionCode 1\n', `versionCode ${app.buildNumber}\n`],
    ['versionName "1.0"', `versionName "${app.appVersion}"`],
  ])
  // The manifest's android:description takes a reference to a string, not the text itself.
  edit(join(main, 'res/values/strings.xml'), [
    ['</resources>', `    <string name="app_description">${description}</string>\n</resources>`],
  ])

  // Permissions that only iPhones ask for would leave a reason here with nothing under it.
  const asks = permissions.filter(({ android }) => android.length)
  const asked = asks.flatMap(({ reason, android }) => [
    `    <!-- ${reason} -->`,
    ...android.map((name) => `    <uses-permission android:name="android.permission.${name}" />`),
  ])
  // Phones without these can still install the app.
  const features = ['camera', 'camera.autofocus', 'microphone', 'location.gps'].map(
    (name) => `    <uses-feature android:name="android.hardware.${name}" android:required="false" />`,
  )
  // Firebase shows notices by itself while the app is in the background, and takes their icon from
  // here.
  const pushIcon = `        <meta-data
            android:name="com.google.firebase.messaging.default_notification_icon"
            android:resource="@drawable/ic_notification" />\n`
  // The replacements put the closing tags back, because `addWeChat` looks for the same ones in
  // this file afterwards.
  edit(join(main, 'AndroidManifest.xml'), [
    [
      'android:allowBackup="true"',
      `android:allowBackup="false"\n        android:description="@string/app_description"\n        android:usesCleartextTraffic="${settings.plainHttp}"`,
    ],
    [
      'android:launchMode="singleTask"',
      'android:launchMode="singleTask"\n            android:screenOrientation="portrait"',
    ],
    ...(googleServices ? [['    </application>', `${pushIcon}    </application>`]] : []),
    ['</manifest>', `${[...asked, ...features].join('\n')}\n</manifest>`],
  ])
  if (settings.weChatAppId) addWeChat(project, java, settings.applicationId)
}

/** WeChat answers to two activities under names that it prescribes. They need its library, and the right to see it. */
function addWeChat(project, java, applicationId) {
  const activities = ['WXEntryActivity', 'WXPayEntryActivity']
  // Not recursive: the folder of the application id must exist already, and "wxapi" must not.
  mkdirSync(join(java, 'wxapi'))
  for (const name of activities) {
    writeFileSync(
      join(java, 'wxapi', `${name}.java`),
      `package ${applicationId}.wxapi;\n\nimport ee.forgr.plugin.capacitor_wechat.WechatResponseActivity;\n\npublic class ${name} extends WechatResponseActivity {}\n`,
    )
  }
  // Exported, because another app, WeChat, starts them.
  const declared = activities.map(
    (name) => `        <activity
            android:name=".wxapi.${name}"
            android:exported="true"
            android:launchMode="singleTask"
            android:theme="@android:style/Theme.Translucent.NoTitleBar" />\n`,
  )
  // Since Android 11 an app sees only those other apps that it names under "queries".
  edit(join(project, 'app/src/main/AndroidManifest.xml'), [
    ['    </application>', `${declared.join('')}    </application>`],
    ['</manifest>', '    <queries>\n        <package android:name="com.tencent.mm" />\n    </queries>\n</manifest>'],
  ])

  // The plugin keeps the library to itself, so the app names the same one.
  const plugin = readFileSync(join(root, 'node_modules/@capgo/capacitor-wechat/android/build.gradle'), 'utf8')
  // Takes the whole line with its version, so that app and plugin can't differ. If the plugin's
  // file has no such line, the destructuring of null throws and ends the command.
  const [library] = /implementation "com\.tencent\.mm\.opensdk:.*"/.exec(plugin)
  edit(join(project, 'app/build.gradle'), [
    [
      "    implementation project(':capacitor-android')\n",
      `    implementation project(':capacitor-android')\n    ${library}\n`,
    ],
  ])
}
