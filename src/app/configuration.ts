/** The app's own version as the server and the settings pages know it. */
export const appVersion = '2.4.004'
/** With two blanks that stay two on the screen. */
export const versionText = `当前版本:\u00a0\u00a0${appVersion}`
/** Number of this version in the phone packages; it grows with each one that is published. */
export const buildNumber = 348
export const appName = 'Wenvora'
