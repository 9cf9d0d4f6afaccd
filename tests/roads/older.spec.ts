import { androidPackage } from '../androidPackage'
import { button, chooseFiles, expect, file, front, phones, signIn, tab, test } from '../road'

/** What came after the oldest web views that the app runs in. */
const newer = {
  'Array.prototype': 'at findLast findLastIndex toReversed toSorted toSpliced with',
  Array: 'fromAsync',
  'String.prototype': 'at isWellFormed toWellFormed',
  Object: 'groupBy hasOwn',
  'Map.prototype': 'getOrInsert getOrInsertComputed',
  Map: 'groupBy',
  'Set.prototype': 'difference intersection isDisjointFrom isSubsetOf isSupersetOf symmetricDifference union',
  Promise: 'try withResolvers',
  RegExp: 'escape',
  Intl: 'DurationFormat Segmenter',
  Uint8Array: 'fromBase64 fromHex',
  'Uint8Array.prototype': 'toBase64 toHex',
  URL: 'canParse parse',
  AbortSignal: 'any timeout',
  'AbortSignal.prototype': 'reason throwIfAborted',
  'Crypto.prototype': 'randomUUID',
  'Blob.prototype': 'bytes',
  'Response.prototype': 'bytes',
  'Element.prototype': 'checkVisibility setHTML setHTMLUnsafe',
  'HTMLElement.prototype': 'showPopover togglePopover',
  'HTMLInputElement.prototype': 'showPicker',
  'Document.prototype': 'startViewTransition caretPositionFromPoint',
  globalThis:
    'CloseWatcher CompressionStream Iterator Sanitizer URLPattern navigation reportError scheduler structuredClone',
}

const uses = () => [
  [3, 10, 2].toSorted(),
  [3, 10, 2].toSorted((a, b) => b - a),
  [1, 2, 3].toReversed(),
  [[1, 2, 3, 4].toSpliced(1, 2, 9), [1, 2, 3, 4].toSpliced(2)],
  // oxlint-disable-next-line unicorn/no-confusing-array-with
  [1, 2, 3].with(-1, 9),
  [[1, 2, 3].at(-1), 'abc'.at(-2), [].at(0) === undefined],
  [[1, 2, 3].findLast((item) => item < 3), [1, 2, 3].findLastIndex((item) => item > 3)],
  [Object.hasOwn({ a: 1 }, 'a'), Object.hasOwn({}, 'toString')],
  ['https://a.example/b', '//', 'b', ''].map((address) => URL.canParse(address)),
  structuredClone({ a: [{ b: 1 }, null] }),
  ((end) => [end.abort('given up'), end.signal.reason].at(-1))(new AbortController()),
  /^[\da-f]{8}-[\da-f]{4}-4[\da-f]{3}-[89ab][\da-f]{3}-[\da-f]{12}$/.test(crypto.randomUUID()),
]

test('an old web view gets what it lacks before the app starts', async ({ page }) => {
  const faults: string[] = []
  page.on('pageerror', (error) => faults.push(error.message))
  await page.addInitScript((missing) => {
    for (const [path, names] of Object.entries(missing)) {
      const owner = path.split('.').reduce<object>((object, name) => Reflect.get(object, name), globalThis)
      for (const name of names.split(' ')) Reflect.deleteProperty(owner, name)
    }
    globalThis.DecompressionStream = class extends DecompressionStream {
      constructor(format: CompressionFormat) {
        if (format === 'deflate-raw') throw new TypeError(`Unsupported compression format: '${format}'`)
        super(format)
      }
    }
  }, newer)
  await page.goto('/')
  expect(await page.evaluate(uses)).toEqual(uses())
  await signIn(page, phones.staff)
  for (const label of ['通讯录', '应用', '我的']) {
    await tab(page, label).click()
    await expect(front(page).locator('.page-content')).not.toBeEmpty()
  }
  const address = 'http://updates.test/package'
  const headers = { 'Access-Control-Allow-Origin': '*' }
  await page.route(address, (route) => route.fulfill({ body: androidPackage, headers }))
  await page.evaluate((url) => (location.hash = `#/pages/news/gengxin?Url=${encodeURIComponent(url)}`), address)
  await button(page, '确认').click()
  await expect(page.getByText('开发演示：安装程序')).toBeVisible()
  await page.goto('/gallery/#/pages/gallery/attachments')
  await chooseFiles(front(page).getByLabel('添加图片').first(), file('a.svg'))
  await button(page, '提交').click()
  await expect(front(page).locator('pre')).toContainText('a.svg')
  expect(faults).toEqual([])
})
