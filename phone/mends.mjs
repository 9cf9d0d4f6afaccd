import { readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { root } from '../scripts/run.mjs'

const mends = [
  // Capacitor itself needs iOS 15.
  ['@capacitor-community/apple-sign-in/Package.swift', '.iOS(.v14)', '.iOS(.v15)'],
  // This way to ask for a sign-in reports "cancelled" before WeChat has answered.
  [
    '@capgo/capacitor-wechat/ios/Sources/CapacitorWechatPlugin/CapacitorWechat+Operations.swift',
    /WXApi\.sendAuthReq\(.*?\)/,
    'WXApi.send(req)',
  ],
  // A microphone that another app holds would end this one.
  [
    '@capgo/capacitor-audio-recorder/android/src/main/java/app/capgo/audiorecorder/CapacitorAudioRecorderPlugin.java',
    /IllegalStateException(?= ex\) \{\s+releaseRecorder\(\))/,
    'RuntimeException',
  ],
]

/** Mends what is wrong in the plugins, where they lie, unless that has been done before. */
export function mendPlugins() {
  for (const [name, from, to] of mends) {
    const path = join(root, 'node_modules', name)
    writeFileSync(path, readFileSync(path, 'utf8').replace(from, to))
  }
}
