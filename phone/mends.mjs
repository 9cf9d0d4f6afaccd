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
  // WeChat takes no larger picture beside a link.
  [
    '@capgo/capacitor-wechat/ios/Sources/CapacitorWechatPlugin/CapacitorWechat+ShareBuilder.swift',
    'current.count > 128 * 1024',
    'current.count > 32 * 1024',
  ],
  // A microphone that another app holds would end this one.
  [
    '@capgo/capacitor-audio-recorder/android/src/main/java/app/capgo/audiorecorder/CapacitorAudioRecorderPlugin.java',
    'catch (IllegalStateException ex) {\n            releaseRecorder();',
    'catch (RuntimeException ex) {\n            releaseRecorder();',
  ],
  // It says that the token of a user who signs out is deleted while that has only begun, and may fail.
  [
    '@capacitor/push-notifications/android/src/main/java/com/capacitorjs/plugins/pushnotifications/PushNotificationsPlugin.java',
    /deleteToken\(\);\s+call\.resolve\(\);/,
    `deleteToken().addOnCompleteListener((task) -> {
            if (task.isSuccessful()) call.resolve();
            else call.reject("The token could not be deleted.");
        });`,
  ],
  // Once Android has ended the app behind its album, a later choice hears the old answer before the album opens. It
  // would end the app, or bring the old pictures.
  [
    '@capacitor/camera/android/src/main/java/com/capacitorjs/plugins/camera/LegacyCameraFlow.java',
    /(?<=if \(multiple\) \{\s+)pickMultipleMedia = register.*/,
    `pickMultipleMedia = null;
                pickMultipleMedia = registerActivityResultLauncher(getContractForCall(call), (uris) -> {
                    if (pickMultipleMedia == null) return;`,
  ],
  // WeChat takes no link whose picture has more than 64 KB, and the plugin only comes close to its limit.
  [
    '@capgo/capacitor-wechat/android/src/main/java/ee/forgr/plugin/capacitor_wechat/WechatImageHelper.java',
    'MAX_THUMB_BYTES = 128 * 1024',
    'MAX_THUMB_BYTES = 32 * 1024',
  ],
  // When a kept connection breaks before the answer has come, Android sends the request again by itself. So what must
  // arrive once (see `platform/http`) goes over one that is neither kept nor shared: those with a named proxy are apart
  // from the others. It also ends before the app has stopped waiting, so that it can't arrive beside the next try.
  [
    '@capacitor/android/capacitor/src/main/java/com/getcapacitor/plugin/util/HttpRequestHandler.java',
    `public HttpURLConnectionBuilder openConnection() throws IOException {
            connection = new CapacitorHttpUrlConnection((HttpURLConnection) url.openConnection());`,
    `private HttpURLConnection open() throws IOException {
            Object wait = headers.remove("x-wenvora-wait");
            if (wait == null) return (HttpURLConnection) url.openConnection();
            java.net.Proxy proxy = java.net.Proxy.NO_PROXY;
            try {
                proxy = java.net.ProxySelector.getDefault().select(url.toURI()).get(0);
            } catch (Exception none) {}
            HttpURLConnection own = (HttpURLConnection) url.openConnection(proxy);
            own.setRequestProperty("Connection", "close");
            own.setConnectTimeout(10_000);
            own.setReadTimeout(Integer.parseInt(wait.toString()) / 4 * 3);
            return own;
        }

        public HttpURLConnectionBuilder openConnection() throws IOException {
            connection = new CapacitorHttpUrlConnection(open());`,
  ],
]

/** Mends what is wrong in the plugins, where they lie, unless that has been done before. */
export function mendPlugins() {
  for (const [name, from, to] of mends) {
    const path = join(root, 'node_modules', name)
    const text = readFileSync(path, 'utf8')
    const mended = text.replace(from, to)
    if (!mended.includes(to)) throw new Error(`${path} has changed its form: it holds no ${from}`)
    writeFileSync(path, mended)
  }
}
