import { cpSync, mkdirSync, readdirSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { edit } from './edit.mjs'
import { permissions } from './permissions.mjs'

/** Gives the generated Android project what the app needs beyond its pages. */
export function finishAndroid(project, { app, settings, googleServices }) {
  const main = join(project, 'app/src/main')
  const java = join(main, 'java', ...app.applicationId.split('.'))

  for (const folder of readdirSync(join(main, 'res'))) {
    // The pictures of the template; ours are drawn for every density.
    if (/^(drawable|mipmap)/.test(folder)) rmSync(join(main, 'res', folder), { recursive: true })
  }
  rmSync(join(main, 'res/values/ic_launcher_background.xml'))
  cpSync(join(import.meta.dirname, 'android/res'), join(main, 'res'), { recursive: true })
  cpSync(join(import.meta.dirname, 'android/MainActivity.java'), join(java, 'MainActivity.java'))
  if (googleServices) cpSync(googleServices, join(project, 'app/google-services.json'))

  edit(join(project, 'app/build.gradle'), [
    ['versionCode 1\n', `versionCode ${app.buildNumber}\n`],
    ['versionName "1.0"', `versionName "${app.appVersion}"`],
  ])

  const asked = permissions.flatMap(({ reason, android }) => [
    `    <!-- ${reason} -->`,
    ...android.map((name) => `    <uses-permission android:name="android.permission.${name}" />`),
  ])
  // Phones without these can still install the app.
  const features = ['camera', 'camera.autofocus', 'microphone', 'location.gps'].map(
    (name) => `    <uses-feature android:name="android.hardware.${name}" android:required="false" />`,
  )
  const icon = `        <meta-data
            android:name="com.google.firebase.messaging.default_notification_icon"
            android:resource="@drawable/ic_notification" />\n`
  edit(join(main, 'AndroidManifest.xml'), [
    [
      'android:allowBackup="true"',
      `android:allowBackup="false"\n        android:usesCleartextTraffic="${settings.plainHttp}"`,
    ],
    [
      'android:launchMode="singleTask"',
      'android:launchMode="singleTask"\n            android:screenOrientation="portrait"',
    ],
    ['    </application>', `${icon}${settings.weChatAppId ? weChat(java, app.applicationId) : ''}    </application>`],
    ['</manifest>', `${[...asked, ...features].join('\n')}\n</manifest>`],
  ])
}

/** WeChat answers to two activities under names that it prescribes. */
function weChat(java, applicationId) {
  mkdirSync(join(java, 'wxapi'))
  return ['WXEntryActivity', 'WXPayEntryActivity']
    .map((name) => {
      writeFileSync(
        join(java, 'wxapi', `${name}.java`),
        `package ${applicationId}.wxapi;\n\nimport ee.forgr.plugin.capacitor_wechat.WechatResponseActivity;\n\npublic class ${name} extends WechatResponseActivity {}\n`,
      )
      return `        <activity
            android:name=".wxapi.${name}"
            android:exported="true"
            android:launchMode="singleTask"
            android:theme="@android:style/Theme.Translucent.NoTitleBar" />\n`
    })
    .join('')
}
