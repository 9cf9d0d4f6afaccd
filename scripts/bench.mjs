import { spawn } from 'node:child_process'
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { gzipSync } from 'node:zlib'
import { findChromium } from './chromium.mjs'
import { buildPages, installPackages, root } from './run.mjs'

// Prints what the built app costs on a phone-like processor: one slowed 4 times.
installPackages()
buildPages({ gallery: true })
const { chromium, devices } = await import('@playwright/test')

const port = 9190
const url = `http://127.0.0.1:${port}`
const dataDir = mkdtempSync(join(tmpdir(), 'wenvora-bench-'))
const server = spawn(process.execPath, ['--import', 'tsx', 'server/main.ts'], {
  cwd: root,
  env: { ...process.env, PORT: String(port), DATA_DIR: dataDir },
  stdio: ['ignore', 'pipe', 'inherit'],
})
await new Promise((resolve) => server.stdout.on('data', (text) => text.includes('listens') && resolve()))
const browser = await chromium.launch({ executablePath: findChromium() })

const median = (numbers) => numbers.toSorted((one, other) => one - other)[Math.floor(numbers.length / 2)]

async function openPhone(user) {
  return openWindow(await browser.newContext({ ...devices['Pixel 7'], storageState: user }))
}

async function openWindow(context) {
  const page = await context.newPage()
  const client = await context.newCDPSession(page)
  await client.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  return page
}

/** In the page, from its first moment on: notes when the frame is painted that shows what the selector names. */
function notePaint(selector) {
  globalThis.painted = new Promise((resolve) => {
    const look = () => {
      const shown = document.querySelector(selector)
      requestAnimationFrame(shown ? () => resolve(performance.now()) : look)
    }
    look()
  })
}

/** Opens the app until its screen can be used; tells when that was. */
async function visit(page, path, ready) {
  await page.addInitScript(notePaint, ready)
  await page.goto(url + path, { waitUntil: 'commit' })
  await page.locator(ready).first().waitFor()
  return page.evaluate(() => globalThis.painted)
}

/** The code and styles that had arrived by then, compressed. */
async function sizeOf(page, time, answers) {
  const needed = await page.evaluate(
    (time) => performance.getEntriesByType('resource').flatMap((file) => (file.responseEnd < time ? file.name : [])),
    time,
  )
  const bodies = await Promise.all(needed.map((name) => answers.get(name)))
  return bodies.reduce((sum, body) => sum + (body ? gzipSync(body).length : 0), 0) / 1024
}

/** A start's time, a later one's, and what it needed. */
async function start({ path, ready, user }) {
  let page = await openPhone(user)
  const context = page.context()
  const answers = new Map()
  page.on('response', (answer) => {
    if (/\.(js|css)$/.test(answer.url()))
      answers.set(
        answer.url(),
        answer.body().catch(() => undefined),
      )
  })
  const cold = await visit(page, path, ready)
  const size = await sizeOf(page, cold, answers)
  // A browser keeps compiled code from the third visit on; a phone's app is started every morning.
  let warm
  for (let later = 0; later < 3; later++) {
    await page.waitForTimeout(1000)
    await page.close()
    page = await openWindow(context)
    warm = await visit(page, path, ready)
  }
  await context.close()
  return { cold, warm, size }
}

/** Prints the starts of pages beside those of the first. They take turns: a machine is not as quick at each moment. */
async function compareStarts(pages) {
  const rounds = []
  for (let round = 0; round < 9; round++) {
    const starts = []
    for (const page of pages) starts.push(await start(page))
    rounds.push(starts)
  }
  for (const [index, { label }] of pages.entries()) {
    const figures = ['cold', 'warm'].map((kind) => {
      const time = median(rounds.map((starts) => starts[index][kind]))
      const factor = median(rounds.map((starts) => starts[index][kind] / starts[0][kind]))
      return `${time.toFixed(0).padStart(6)} ms ${factor.toFixed(2)} × bare`
    })
    console.log(`${label.padEnd(34)} ${figures.join(' ')} ${rounds[0][index].size.toFixed(1).padStart(7)} KB`)
  }
}

/** In the page: the time from the next tap to the frame that shows what the selector names. */
const paintedAfterTap = (selector) =>
  new Promise((resolve) => {
    addEventListener(
      'click',
      (event) => {
        const look = () => {
          if (!document.querySelector(selector)) return requestAnimationFrame(look)
          requestAnimationFrame(() => resolve(performance.now() - event.timeStamp))
        }
        look()
      },
      { capture: true, once: true },
    )
  })

/** From the tap on a tab to the frame that shows its content: the first time after a start, and later. */
async function tapToTab(user, name, content) {
  const [first, later] = [[], []]
  for (let round = 0; round < 7; round++) {
    const page = await openPhone(user)
    const tap = async (tab, selector) => {
      const painted = page.evaluate(paintedAfterTap, `.page:not([inert])[data-route="pages/${selector}`)
      await page.locator('.tab-bar:visible').getByText(tab).click()
      const time = await painted
      await page.waitForTimeout(1000)
      return time
    }
    await page.goto(url)
    await page.locator('.talk').first().waitFor()
    await page.waitForTimeout(3000)
    first.push(await tap(name, content))
    await tap('消息', 'news/home"] .talk')
    later.push(await tap(name, content))
    await page.context().close()
  }
  return { first: median(first), later: median(later) }
}

/** From the tap to the frame that shows the new page's content. */
async function tapToPage(user, tab, name, content) {
  const times = []
  for (let round = 0; round < 7; round++) {
    const page = await openPhone(user)
    await page.goto(url)
    await page.locator('.tab-bar:visible').getByText(tab).click()
    const button = page.locator('.page:not([inert])').getByRole('button', { name })
    await button.waitFor()
    await page.waitForTimeout(1500)
    const painted = page.evaluate(paintedAfterTap, content)
    await button.click()
    times.push(await painted)
    await page.context().close()
  }
  return median(times)
}

/** In the page: how many pixels without rows a finger that scrolls down gets to see at worst. */
function widestGap() {
  let gap = 0
  // The page hears of a scroll before it draws the rows for it: those that stand there are the ones on the screen.
  const look = ({ target }) => {
    const lowest = Math.max(...Array.from(target.querySelectorAll('.row'), (row) => row.getBoundingClientRect().bottom))
    gap = Math.max(gap, target.getBoundingClientRect().bottom - lowest)
  }
  addEventListener('scroll', look, { capture: true })
  return () => gap
}

/** The moments at which the screen got a new picture while that was done. */
async function picturesDuring(work) {
  const client = await browser.newBrowserCDPSession()
  const moments = []
  client.on('Tracing.dataCollected', ({ value }) => {
    for (const { args, ts } of value)
      if (args?.chrome_graphics_pipeline?.step === 'STEP_SWAP_BUFFERS_ACK') moments.push(ts / 1000)
  })
  await client.send('Tracing.start', { traceConfig: { includedCategories: ['viz', 'graphics.pipeline'] } })
  await work()
  const complete = new Promise((resolve) => client.once('Tracing.tracingComplete', resolve))
  await client.send('Tracing.end')
  await complete
  // The first still belongs to what was before.
  return moments.toSorted((one, other) => one - other).slice(1)
}

/** A letter list of 5,000 people: from the tap to its first rows, and what the quickest flick makes it lose. */
async function peopleList() {
  const page = await openPhone()
  await page.goto(`${url}/gallery/#/pages/gallery/letterList`)
  const choice = page.getByText('book 5000', { exact: true })
  await choice.waitFor()
  await page.waitForTimeout(1500)
  const painted = page.evaluate(paintedAfterTap, '.people-rows .person')
  await choice.click()
  const time = await painted
  await page.waitForTimeout(1000)
  const gap = await page.evaluateHandle(widestGap)
  const client = await page.context().newCDPSession(page)
  const flick = { x: 150, y: 600, yDistance: -16_000, speed: 8000, gestureSourceType: 'mouse' }
  const pictures = await picturesDuring(() => client.send('Input.synthesizeScrollGesture', flick))
  const lost = pictures.slice(1).reduce((sum, time, index) => sum + Math.round((time - pictures[index]) / 16.7) - 1, 0)
  return { time, lost, pictures: pictures.length, gap: await gap.evaluate((widest) => widest()) }
}

/** The newest page of a chat with a million messages on the phone. */
async function messageStore() {
  const page = await openPhone()
  await page.goto(`${url}/gallery/#/pages/gallery/messageStore`)
  await page.getByText('写入一百万条消息').click()
  const time = page.locator('.time .van-cell__value')
  await time.waitFor({ timeout: 300_000 })
  return Number.parseFloat(await time.innerText())
}

async function signedIn() {
  const context = await browser.newContext(devices['Pixel 7'])
  const page = await context.newPage()
  await page.goto(url)
  await page.getByLabel('手机号').fill('13800000003')
  await page.getByLabel('密码', { exact: true }).fill('wenvora123')
  await page.getByRole('button', { name: '登录', exact: true }).click()
  await page.locator('.tab-bar').first().waitFor()
  const state = await context.storageState()
  await context.close()
  return state
}

const user = await signedIn()
console.log(
  '\nStart on a processor slowed 4 times, the first visit and a later one (wanted: 1.3 × bare, 150 KB compressed)',
)
await compareStarts([
  { label: 'bare page: title, rows, tab bar', path: '/gallery/bare.html', ready: '#ready' },
  { label: 'first start: sign-in page', path: '/', ready: '.sign-in' },
  { label: 'signed in: message tab', path: '/', ready: '.page[data-route="pages/news/home"] .talk', user },
])
console.log('\nTap to painted tab, the first time and later (wanted: 150 ms, 60 ms)')
for (const [name, content] of [
  ['通讯录', 'book/home"] .person'],
  ['应用', 'application/home"] .tiles button'],
  ['我的', 'personal/user_info"] .card'],
]) {
  const { first, later } = await tapToTab(user, name, content)
  console.log(`${name.padEnd(34)} ${first.toFixed(0).padStart(5)} ms ${later.toFixed(0).padStart(5)} ms`)
}
console.log('\nTap to painted page (wanted: 100 ms)')
const taps = [
  ['应用', '考勤', '[data-route="pages/application/user_attence"] .page-content > *'],
  ['我的', '设置', '[data-route="pages/personal/system_set"] .page-content > *'],
]
for (const [tab, name, content] of taps) {
  console.log(
    `${`${tab} › ${name}`.padEnd(34)} ${(await tapToPage(user, tab, name, content)).toFixed(0).padStart(5)} ms`,
  )
}
const people = await peopleList()
console.log(`${'letter list of 5,000 people'.padEnd(34)} ${people.time.toFixed(0).padStart(5)} ms`)
console.log(
  `${'its quickest flick'.padEnd(34)} ${people.lost} of ${people.pictures} frames lost, ${people.gap} px without rows`,
)
const newest = await messageStore()
console.log(`${'newest 20 of 1,000,000 messages'.padEnd(34)} ${newest.toFixed(1).padStart(5)} ms (wanted: 10 ms)`)

await browser.close()
server.kill()
rmSync(dataDir, { recursive: true, force: true })
