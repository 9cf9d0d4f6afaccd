/** The app's own version as the server and the settings pages know it. */
export const appVersion = '2.4.004'
export const appName = 'Wenvora'
