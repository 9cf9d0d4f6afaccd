import { defineConfig, devices } from '@playwright/test'
// @ts-expect-error: also used before any package is installed, so it is plain JavaScript
import { findTestBrowser } from './scripts/chromium.mjs'
// Before what the journeys work out from today's date.
import './tests/day'

export default defineConfig({
  testDir: 'tests/roads',
  fullyParallel: true,
  workers: process.env.CI ? 8 : undefined,
  // A machine that stalls for a moment shouldn't refuse a whole day's work; the report names what needed a second try.
  retries: process.env.CI ? 1 : 0,
  // Long journeys share the processor with the others there.
  timeout: process.env.CI ? 150_000 : 60_000,
  expect: { timeout: 10_000 },
  reporter: [['list']],
  forbidOnly: Boolean(process.env.CI),
  use: {
    ...devices['Pixel 7'],
    // Drawing in software costs more than all else.
    deviceScaleFactor: 1,
    locale: 'zh-CN',
    timezoneId: 'Asia/Shanghai',
    launchOptions: {
      executablePath: findTestBrowser(),
      args: [
        // A microphone that always sounds the same.
        '--use-fake-device-for-media-stream',
        '--use-fake-ui-for-media-stream',
        // A finger stops a page that scrolls by itself; a mouse would miss what moves away below it.
        '--disable-smooth-scrolling',
      ],
    },
    // Pages and sheets come at once; the journeys of the window layer see them slide.
    contextOptions: { reducedMotion: 'reduce' },
    // What isn't there by then doesn't come.
    actionTimeout: 30_000,
    screenshot: 'only-on-failure',
    trace: { mode: 'on-first-retry', screenshots: false },
  },
})
