import { readdirSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import type { Page } from '@playwright/test'
import { addressOf, allPlaces, type Place, staffPlaces } from '../places/index'
import { expect, front, onPage, phones, test } from '../road'

/** Colours that are given for the app, and a little too light for the words on them. Everything else must be read easily. */
const given = new Set([
  '#427cdf on #f8f8f8', // the selected tab
  '#3374e7 on #ffffff', // what a handler may do with an application
  '#ffffff on #3374e7', // 同意
])

const rules = `color-contrast button-name link-name label image-alt empty-heading heading-order aria-command-name
  aria-dialog-name aria-input-field-name aria-toggle-field-name aria-required-children aria-required-parent`.split(
  /\s+/,
)

const axe = fileURLToPath(import.meta.resolve('axe-core/axe.min.js'))

/** What is hard to read or has no name for who can't see it. */
async function unreadable(page: Page): Promise<string[]> {
  const found = await page.evaluate(async (values) => {
    const axe = (window as unknown as { axe: typeof import('axe-core') }).axe
    const { violations } = await axe.run('.app-window', { runOnly: values, resultTypes: ['violations'] })
    return violations.flatMap(({ id, nodes }) =>
      nodes.map(({ html, any: [check] }) => {
        const colours = check?.data?.fgColor ? `${check.data.fgColor} on ${check.data.bgColor}` : ''
        return { id, colours, html: html.slice(0, 160) }
      }),
    )
  }, rules)
  return found.filter(({ colours }) => !given.has(colours)).map(({ id, colours, html }) => `${id} ${colours}: ${html}`)
}

/** Controls that a finger can miss: 20 pixels above or below their middle, the tap goes elsewhere. */
const missable = () => {
  const turned = document.documentElement.classList.contains('on-its-side')
  const front = [...document.querySelectorAll('.page:not([inert])')].at(-1)!
  const shown = [...front.querySelectorAll('[role=dialog]')].findLast((one) => one.checkVisibility()) ?? front
  const controls = 'button:enabled, a[href], [role=button], [role=checkbox], [role=radio]'
  return [...shown.querySelectorAll<HTMLElement>(controls)]
    .filter((control) => !control.closest('.van-picker'))
    .filter((control) => {
      const { x, y, width, height, bottom } = control.getBoundingClientRect()
      // Half of a row may have scrolled away, or lie below the buttons that end a page.
      let view = control.parentElement
      while (view && !/auto|scroll/.test(getComputedStyle(view).overflowY)) view = view.parentElement
      const edges = view?.getBoundingClientRect()
      if (edges && (y < edges.top || bottom > edges.bottom)) return false
      const takes = (away: number) => {
        const [right, down] = turned ? [away, 0] : [0, away]
        const hit = document.elementFromPoint(x + width / 2 + right, y + height / 2 + down)
        return hit === null || control.contains(hit) || hit.closest('footer') !== control.closest('footer')
      }
      return width > 0 && takes(0) && !(takes(-20) && takes(20))
    })
    .map((control) => `hard to hit: ${control.outerHTML.slice(0, 160)}`)
}

/**
 * Words and fields that lose a part at the edge of what they stand in, unless dots say so, numbers that go on in a next
 * line, arrows that have dropped below their row's words, and pages wider than the screen.
 */
const cut = () => {
  const shown = [...document.querySelectorAll('.page:not([inert])')].at(-1)!
  const found: string[] = []
  const words = document.createTreeWalker(shown, NodeFilter.SHOW_TEXT)
  while (words.nextNode()) {
    const range = document.createRange()
    range.selectNodeContents(words.currentNode)
    const text = range.getBoundingClientRect()
    const own = words.currentNode.parentElement!
    // What scrolls or is swiped in may lie outside.
    const edge = own.closest<HTMLElement>('.van-picker, .van-swipe, .van-swipe-cell') ? null : clipping(own)
    // What the browser skips out of sight has the size that it had before.
    const visible = own.checkVisibility({ visibilityProperty: true, contentVisibilityAuto: true })
    if (!edge || !text.width || !visible) continue
    const box = edge.getBoundingClientRect()
    const { textOverflow, webkitLineClamp } = getComputedStyle(edge)
    const below = text.bottom - box.bottom > 4 && webkitLineClamp === 'none'
    const beside = text.right - box.right > 1 && textOverflow !== 'ellipsis'
    if (box.height > 1 && (below || beside)) found.push(`cut: ${words.currentNode.textContent}`)
    for (const { 0: number, index } of words.currentNode.textContent!.matchAll(/\d[\d.,]+/g)) {
      range.setStart(words.currentNode, index)
      range.setEnd(words.currentNode, index + number.length)
      const lines = new Set(Array.from(range.getClientRects(), ({ top }) => Math.round(top)))
      if (lines.size > 1) found.push(`in two lines: ${number}`)
    }
  }
  for (const field of shown.querySelectorAll('input')) {
    const edge = field.closest('.van-field')?.getBoundingClientRect()
    if (edge && field.getBoundingClientRect().right > edge.right + 1) found.push(`cut: ${field.value}`)
  }
  for (const arrow of shown.querySelectorAll('.van-icon-arrow')) {
    const { top, height } = arrow.getBoundingClientRect()
    const words = arrow.previousElementSibling?.getBoundingClientRect()
    if (height && words && top >= words.bottom) found.push(`dropped arrow: ${arrow.parentElement!.textContent}`)
  }
  const body = shown.querySelector('.page-body')!
  return body.scrollWidth > body.clientWidth ? [...found, 'wider than the screen'] : found

  function clipping(element: HTMLElement): HTMLElement | null {
    for (let one: HTMLElement | null = element; one && one !== shown; one = one.parentElement) {
      const { overflowX, overflowY } = getComputedStyle(one)
      if (/auto|scroll/.test(overflowX + overflowY)) return null
      if (/hidden|clip/.test(overflowX + overflowY)) return one
    }
    return null
  }
}

/** A fault is what remains: colours may still be fading in. */
async function check(page: Page, name: string): Promise<void> {
  const faults = async () => [...(await unreadable(page)), ...(await page.evaluate(missable))]
  await expect.configure({ soft: true }).poll(faults, name).toEqual([])
}

async function open(page: Page, place: Place): Promise<void> {
  await page.evaluate((address) => (location.hash = address), addressOf(place.from ?? place))
  await onPage(page, (place.from ?? place).route)
  await calm(page)
  for (const tap of place.taps ?? []) {
    const control = front(page).getByRole('button', { name: tap, exact: true })
    await control
      .or(front(page).getByText(tap, { exact: true }).and(page.locator(':not(h2)')))
      .or(front(page).getByRole('radio', { name: tap, exact: true }))
      .first()
      .click()
    await calm(page)
  }
  await onPage(page, place.route)
}

/** Everything has arrived and stands still. */
async function calm(page: Page): Promise<void> {
  await expect(front(page).locator('.page-content > *, .van-dialog').first()).toBeAttached()
  await expect(front(page).locator('[aria-busy=true], .skeleton, .van-loading')).toHaveCount(0)
  await page.evaluate(async () => {
    const passing = document.getAnimations().filter((one) => one.effect?.getTiming().iterations !== Infinity)
    await Promise.allSettled(passing.map((one) => one.finished))
  })
}

async function walk(page: Page, places: readonly Place[]): Promise<void> {
  await page.setViewportSize({ width: 360, height: 640 })
  await page.emulateMedia({ reducedMotion: 'reduce' })
  await page.addScriptTag({ path: axe })
  for (const place of places) {
    await test.step([place.route, ...(place.taps ?? [])].join(' '), async () => {
      await open(page, place)
      await check(page, place.route)
      await page.evaluate(() => (document.documentElement.style.fontSize = '20.8px'))
      expect.soft(await page.evaluate(cut), place.route).toEqual([])
      await page.evaluate(() => (document.documentElement.style.fontSize = ''))
      // A tab closes whatever lies above it.
      await page.evaluate(() => (location.hash = '#/pages/application/home'))
      await onPage(page, 'pages/application/home')
    })
  }
}

const areaOf = ({ route }: Place) => route.split('/').slice(1, -1).join(' ')

for (const area of new Set(allPlaces().map(areaOf))) {
  test(`every page can be read and hit, also with larger texts: ${area}`, async ({ signedIn }) => {
    const places = allPlaces().filter((place) => areaOf(place) === area)
    test.setTimeout(20_000 + places.length * 8_000)
    await walk(await signedIn(phones.admin), places)
  })
}

test('so can what staff see of them', async ({ signedIn }) => {
  test.setTimeout(20_000 + staffPlaces.length * 8_000)
  await walk(await signedIn(phones.staff), staffPlaces)
})

test('so can the controls that wait in the gallery for further pages', async ({ page }) => {
  // These two try the window layer and have no looks.
  const names = readdirSync('gallery/pages').map((file) => file.slice(0, -4))
  const shown = names.filter((name) => !['window', 'actions'].includes(name))
  test.setTimeout(20_000 + shown.length * 8_000)
  await page.emulateMedia({ reducedMotion: 'reduce' })
  await page.goto('/gallery/')
  await page.addScriptTag({ path: axe })
  for (const name of shown) {
    await page.evaluate((address) => (location.hash = address), `#/pages/gallery/${name}`)
    await onPage(page, `pages/gallery/${name}`)
    await check(page, name)
    await page.evaluate(() => (location.hash = '#/pages/gallery/home'))
    await onPage(page, 'pages/gallery/home')
  }
})
