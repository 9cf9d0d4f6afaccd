import type { Locator, Page } from '@playwright/test'
import { button, chooseFiles, expect, file, front, onPage, phones, signIn, test } from '../road'
import { standInPhone } from '../standInPhone'
import { translate } from '../translate'

const open = async (page: Page, name: string, query = '') => {
  await page.goto(`/gallery/#/pages/gallery/${name}${query}`)
  await onPage(page, `pages/gallery/${name}`)
}
const tap = (page: Page, name: string) => button(page, name).first().click()
const typed = (page: Page) => front(page).getByLabel('内容')

/** Cuts the editor's whole text and puts it back. */
async function move(page: Page): Promise<void> {
  for (const key of ['a', 'x']) await page.keyboard.press(`ControlOrMeta+${key}`)
  await expect(typed(page)).toHaveValue('')
  await page.keyboard.press('ControlOrMeta+v')
}

/** Swipes a row of a list aside and uses the button that this uncovers. */
async function swipe(page: Page, text: string, button: string): Promise<void> {
  const row = front(page).locator('.van-swipe-cell').filter({ hasText: text })
  const { y = 0 } = (await row.boundingBox()) ?? {}
  const client = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', x?: number) =>
    client.send('Input.dispatchTouchEvent', { type, touchPoints: x === undefined ? [] : [{ x, y: y + 20 }] })
  await touch('touchStart', 150)
  for (let x = 160; x <= 300; x += 20) await touch('touchMove', x)
  await touch('touchEnd')
  await row.getByRole('button', { name: button }).first().click()
}

test('the editor hands over what is on screen after every change', async ({ page }) => {
  await open(page, 'editor')
  const text = front(page).getByLabel('正文')
  await text.click()
  await page.keyboard.type('下午开会')
  // In the middle of a text the cursor stays where it is, although the page hands the text back.
  for (let step = 0; step < 2; step++) await page.keyboard.press('ArrowLeft')
  await page.keyboard.type('三点', { delay: 120 })
  await expect(typed(page)).toHaveValue('<p>下午三点开会</p>')

  await page.keyboard.press('ControlOrMeta+a')
  await tap(page, '粗体')
  await expect(typed(page)).toHaveValue('<p><strong>下午三点开会</strong></p>')
  await tap(page, '居中')
  await expect(typed(page)).toHaveValue('<p style="text-align: center"><strong>下午三点开会</strong></p>')

  await page.keyboard.press('ArrowRight')
  const insert = async (name: string) => {
    await chooseFiles(button(page, '插入图片'), file(name, 'image/png'))
  }
  await insert('a,b #1.png')
  await expect(typed(page)).toHaveValue(/<img src="http[^"]+\/bucket\/applytypeUrl\/\d{13}a，b_＃1\.png" alt="图像">/)
  await insert('second.png')
  await expect(typed(page)).toHaveValue(/a，b_[^>]+><img [^>]+second\.png/)
  await page.keyboard.type('图后')
  await expect(typed(page)).toHaveValue(/a，b_[^>]+><img [^>]+second[^>]+><p>图后<\/p>$/)

  // What follows within half a second is undone together.
  await page.waitForTimeout(600)
  await tap(page, '清空')
  await expect(typed(page)).toHaveValue('')
  await expect(text).toHaveText('')
  await tap(page, '撤销')
  await expect(typed(page)).toHaveValue(/下午三点开会.*<img /)

  // Blanks that indent and align stay for the reader, and where a text is moved to.
  const aligned = />&nbsp; 周一 &nbsp; 盘点 </
  await text.fill('  周一   盘点 ')
  await expect(typed(page)).toHaveValue(aligned)
  await move(page)
  await expect(typed(page)).toHaveValue(aligned)
})

test('a picture that cannot be stored says so and changes nothing', async ({ page }) => {
  await open(page, 'editor')
  await front(page).getByLabel('正文').fill('正文')
  await page.route('**/bucket/', (route) => route.fulfill({ status: 500 }))
  await chooseFiles(button(page, '插入图片'), file('a.png'))
  await expect(page.getByText('上传失败...')).toBeVisible()
  await expect(typed(page)).toHaveValue('<p>正文</p>')
})

test('a stored text is loaded once, cleaned', async ({ page }) => {
  await open(page, 'editor')
  await tap(page, '载入')
  const text = front(page).getByLabel('正文')
  await expect(text.locator('h1')).toHaveText('通知')
  await expect(text.locator('a')).toHaveAttribute('href', 'https://example.com/a')
  await typed(page).fill('<p>后来的文字</p>')
  await expect(text.locator('h1')).toHaveText('通知')
  await text.focus()
  await move(page)
  await expect(typed(page)).toHaveValue(/<span style="color: rgb\(204, 0, 0\)">停电检修<\/span>.*noreferrer">公告<\/a>/)
})

test('a loaded text keeps its colours, also where an input method writes into it', async ({ page }) => {
  await open(page, 'editor')
  const stored = [
    '<div style="color: black"><div style="background: navy; color: white">报价</div></div>',
    '<p style="color: red">请看<span style="background: yellow">红字</span>和<a href="https://example.com/a">附表</a></p>',
    '<p><font color="blue">急</font>件</p>',
    '<section style="background: navy; color: white"><p style="background: none">单位：<br>\n元</p></section>',
    '<table><tr bgcolor="navy"><th><font color="white">数量</font></th></tr></table>',
  ]
  await typed(page).fill(stored.join(''))
  await front(page).getByLabel('正文').getByText('红字').click()
  const client = await page.context().newCDPSession(page)
  const press = async (...keys: string[]) => {
    for (const key of keys) await page.keyboard.press(key)
  }
  const compose = async (...texts: string[]) => {
    for (const text of texts) {
      await client.send('Input.imeSetComposition', { text, selectionStart: text.length, selectionEnd: text.length })
      await expect(typed(page)).toHaveValue(new RegExp(text))
    }
    await client.send('Input.insertText', { text: texts.at(-1)! })
  }
  await compose('d', 'de', '的')
  // The browser remembers how a deleted letter looked.
  await press('Home', 'x', 'Backspace')
  await compose('q', 'qu', '去')
  await press('End', 'ArrowRight', 'Delete')
  await compose('w', 'wen', '文')

  const shown = front(page).locator('.clean-html')
  await expect(shown).toHaveText('报价去请看红的字和附表文件单位：元数量')
  const [red, white, navy] = ['rgb(255, 0, 0)', 'rgb(255, 255, 255)', 'rgb(0, 0, 128)']
  await expect(shown.getByText('红的字')).toHaveCSS('color', red)
  await expect(shown.getByText('红的字')).toHaveCSS('background-color', 'rgb(255, 255, 0)')
  await expect(shown.getByText('附表')).not.toHaveCSS('color', red)
  await expect(shown.getByText('报价')).toHaveCSS('color', white)
  await expect(shown.locator('div')).toHaveCSS('background-color', navy)
  await expect(shown.getByText('元')).toHaveCSS('background-color', navy)
  await expect(shown.locator('tr')).toHaveCSS('background-color', navy)
})

test('what replaces a coloured text stands there as typed', async ({ page }) => {
  await open(page, 'editor')
  await typed(page).fill('<p style="color: red">请看附表</p><p><font color="blue">急</font>件</p>')
  await front(page).getByLabel('正文').getByText('请看附表').selectText()
  for (const key of ['O', 'K', 'ArrowRight', 'Delete', 'x', 'y']) await page.keyboard.press(key)
  await expect(typed(page)).toHaveValue('<p>OK</p><p>xy件</p>')
})

test('a text stays as typed while the browser translates its page', async ({ page }) => {
  await open(page, 'editor')
  await page.evaluate(translate)
  await front(page).getByLabel('正文').pressSequentially('周报')
  await page.waitForTimeout(200)
  await page.keyboard.type('见附表')
  await expect(typed(page)).toHaveValue('<p>周报见附表</p>')
})

const paste = (text: Locator, html: string) =>
  text.evaluate((element, pasted) => {
    const clipboardData = new DataTransfer()
    clipboardData.setData('text/html', pasted)
    element.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }))
  }, html)

test('who writes on after pasting a table or a picture keeps it', async ({ page }) => {
  await open(page, 'editor')
  const text = front(page).getByLabel('正文')
  await text.fill('报价：')
  await paste(text, '<table><tr><td>数量</td></tr></table>')
  await page.keyboard.type('1')
  await paste(text, '<img src="https://example.com/a.png">')
  await page.keyboard.type('2')
  await expect(typed(page)).toHaveValue(/^<p>报价：<\/p><table>.*<\/table><p>1<\/p><img [^>]*><p>2<\/p>$/)
  // Also where another picture follows.
  await text.getByText('1').click()
  await paste(text, '<img src="https://example.com/b.png">')
  await page.keyboard.type('3')
  await expect(typed(page)).toHaveValue(/<p>1<\/p><img [^>]*b\.png[^>]*><p>3<\/p><img [^>]*a\.png[^>]*><p>2<\/p>$/)
})

test('scripts in pasted and received texts do nothing', async ({ page }) => {
  await open(page, 'editor')
  const hostile = [
    '<script>hacked = 1</script><img src="x" onerror="hacked = 1"><svg onload="hacked = 1"></svg>',
    '<a href="javascript:hacked = 1">脚本</a><a href="//example.com/a">链接</a><iframe src="javascript:hacked=1"></iframe>',
    '<p style="position: fixed; inset: 0; color: red; background: url(/leak)">红字</p><form><input></form>',
    `<p style="background: u\\72l(/leak); border-image: image-set('/leak') 1">黑字</p>`,
  ].join('')
  const text = front(page).getByLabel('正文')
  await text.click()
  await paste(text, hostile)
  await expect(text).toContainText('红字')
  await expect(typed(page)).not.toHaveValue(/script|onerror|svg|iframe|form|position|color/)

  await typed(page).fill(hostile)
  const shown = front(page).locator('.clean-html')
  await expect(shown.getByText('红字')).toHaveAttribute('style', /^\s*color: red$/)
  await expect(shown.getByText('黑字')).toHaveAttribute('style', '')
  await expect(shown.getByText('脚本')).not.toHaveAttribute('href')
  await expect(shown.getByText('链接')).toHaveAttribute('href', 'https://example.com/a')
  await expect(shown.locator('script, svg, iframe, form, input, [onerror], [src]')).toHaveCount(0)
  await shown.getByText('脚本').click()
  expect(await page.evaluate(() => 'hacked' in globalThis)).toBe(false)
})

test('no style stops who opens the text, be it of blanks alone or of functions within each other', async ({ page }) => {
  await open(page, 'editor')
  await typed(page).evaluate((area: HTMLTextAreaElement) => {
    const styles = [`border${' '.repeat(250_000)}x`, `color: ${'var(--a,'.repeat(30_000)}`]
    area.value = styles.map((style) => `<p style="${style}">正文</p>`).join('')
    area.dispatchEvent(new Event('input'))
  })
  await expect(front(page).locator('.clean-html')).toHaveText('正文正文')
})

test('white letters of a received table keep their ground', async ({ page }) => {
  await open(page, 'editor')
  const heads = '<th>数量</th><th style="background:#1F4E79 none repeat scroll 0 0;mso-shading:white">单价</th>'
  await typed(page).fill(`<table style="color: white"><tr bgcolor="navy">${heads}</tr></table>`)
  const shown = front(page).locator('.clean-html')
  await expect(shown.locator('tr')).toHaveCSS('background-color', 'rgb(0, 0, 128)')
  await expect(shown.getByText('单价')).toHaveCSS('background-color', 'rgb(31, 78, 121)')
})

test('on a phone no link of a text leads into the app, however it is spelt', async ({ page, server }) => {
  await standInPhone(page, 'android', server.url)
  await open(page, 'editor')
  const { hostname } = new URL(server.url)
  const own = [
    `${server.url}/_capacitor_file_/data/user/0/com.wenvora.app/cache/documents/a.docx/`,
    `HTTPS:///${hostname}/#/pages/news/gengxin`,
    `https://example.com@${hostname}:1\\@example.com/`,
    `//１27.0.0.1`,
  ]
  const links = own.map((address) => `<a href="${address}">文件</a>`).join('')
  await typed(page).fill(`${links}<a href="https://example.com/a?b=${hostname}">网页</a>`)
  const shown = front(page).locator('.clean-html')
  await expect(shown.getByText('文件')).toHaveCount(own.length)
  await expect(shown.locator('a[href]')).toHaveText('网页')
})

test('a form takes what was chosen, and no prompt', async ({ page }) => {
  await open(page, 'form')
  const values = async () =>
    JSON.parse((await front(page).locator('[data-name=values]').textContent())!) as Record<string, unknown>
  const choose = (label: string) => front(page).getByRole('button', { name: label }).click()
  await choose('结算月份')
  await tap(page, '取消')
  await choose('签订日期')
  await front(page).getByText('05', { exact: true }).first().click()
  await tap(page, '确定')
  await choose('签约地区')
  await front(page).getByText('天津市', { exact: true }).first().click()
  await tap(page, '确定')
  await choose('合同类型')
  await tap(page, '服务合同')
  await front(page).getByLabel('合同金额').fill('０１２。５')
  await front(page).getByRole('textbox', { name: '备注' }).fill('字'.repeat(200))
  await expect(front(page).getByText('140/140')).toBeVisible()
  expect(await values()).toMatchObject({
    month: '',
    customer: '',
    signed: '2026-05-01',
    region: '天津市和平区',
    kind: 3,
    amount: '12.5',
    remark: '字'.repeat(140),
  })
})

test('an editable list adds, renames and deletes; a refusal keeps what was typed', async ({ page }) => {
  await open(page, 'editList')
  const rows = front(page).locator('.van-swipe-cell')
  await tap(page, '编辑')
  await tap(page, '新建仓库')
  const name = front(page).getByLabel('仓库名称')
  await tap(page, '确定')
  await expect(page.getByText('请输入仓库名称')).toBeVisible()
  await name.fill('重复')
  await tap(page, '确定')
  await expect(page.getByText('名称已存在')).toBeVisible()
  await expect(name).toHaveValue('重复')
  await name.fill('南区仓')
  await name.press('Enter')
  await expect(rows).toHaveText([/总仓库/, /华东/, /苏州/, /门店/, /南区仓/])

  await tap(page, '编辑')
  await swipe(page, '门店', '修改')
  await expect(name).toHaveValue('门店')
  await name.fill('旗舰店')
  await tap(page, '确定')
  await expect(rows.nth(3)).toHaveText('旗舰店')

  await tap(page, '编辑')
  await swipe(page, '旗舰店', '删除')
  await expect(front(page).getByText('是否删除该仓库')).toBeVisible()
  await front(page).getByRole('button', { name: '确定' }).click()
  await expect(rows).toHaveCount(4)
  await rows.first().click()
  await expect(front(page).locator('output')).toHaveText('总仓库')
})

test('a guarded title-bar button appears with the right only', async ({ page }) => {
  await page.goto('/')
  await signIn(page, phones.staff)
  let answer = () => {}
  const asked = new Promise<void>((resolve) => (answer = resolve))
  await page.route('**/userButtonPermission*', async (route) => {
    await asked
    const own = route.request().url().includes('buttonId=1901')
    await route.fulfill({ json: { ret: 0, result: { buttonLsit: own ? [{ id: 'CDBH00003001' }] : '' } } })
  })
  const button = front(page).getByRole('button', { name: '管理' })
  await open(page, 'actions', '?entry=1901')
  await expect(front(page).getByRole('button', { name: '分享' })).toBeVisible()
  await expect(button).toHaveCount(0)
  answer()
  await expect(button).toBeVisible()
  const refused = page.waitForResponse('**/userButtonPermission*')
  await open(page, 'actions', '?entry=7')
  await refused
  await page.waitForTimeout(200)
  await expect(button).toHaveCount(0)
})

test('a code is complete with its last box, each time anew', async ({ page }) => {
  await open(page, 'actions')
  const code = front(page).locator('[data-name=code]')
  await expect(front(page).getByLabel('邀请码').last()).toBeFocused()
  await page.keyboard.type('0a12345')
  await expect(code).toHaveText('012345 012345')
  await page.keyboard.press('Backspace')
  await expect(code).toHaveText('01234 012345')
  await page.keyboard.type('67')
  await expect(code).toHaveText('012346 012346')
})

test('a tap on the left edge goes back only where the page has a strip there', async ({ page }) => {
  await open(page, 'form')
  await page.touchscreen.tap(4, 600)
  await open(page, 'actions')
  await expect(front(page).getByRole('button', { name: '清除' })).toBeVisible()
  await expect(page.locator('.page.enter')).toHaveCount(0)
  // Elsewhere: at the same place it would count as the second tap of a hasty finger.
  await page.touchscreen.tap(4, 300)
  await onPage(page, 'pages/gallery/form')
})

test('a field that is written in stands clear of the keyboard and of the buttons at the foot', async ({ signedIn }) => {
  const page = await signedIn(phones.staff)
  await page.goto('/#/pages/application/recruit/recruit_post')
  const inSight = async (label: string, place = 0) => {
    const field = front(page).getByRole('textbox', { name: label, exact: true }).nth(place)
    await expect(field).toBeFocused()
    const isHit = (field: HTMLElement) => {
      const { x, y, width, height } = field.getBoundingClientRect()
      return document.elementFromPoint(x + width / 2, y + height / 2) === field
    }
    await expect.poll(() => field.evaluate(isHit), label).toBe(true)
  }
  await front(page).getByLabel('您的姓名').click()
  // The keyboard comes.
  await page.setViewportSize({ width: 412, height: 500 })
  await inSight('您的姓名')
  // Its keys lead on to the next fields.
  for (const label of ['联系电话', '公司地址']) {
    await page.keyboard.press('Shift+Tab')
    await inSight(label)
  }
  for (const label of ['联系电话', '您的姓名', undefined, '您的职位', '职位描述']) {
    await page.keyboard.press('Tab')
    if (label) await inSight(label)
  }
  // A row that opens something listens to them, too.
  await front(page).getByLabel('职位标签').focus()
  await page.keyboard.press('Tab')
  await page.keyboard.press('Enter')
  await expect(front(page).getByRole('dialog', { name: '福利待遇' })).toBeVisible()

  // Nor is one covered in a list, by the bar that confirms what was chosen there.
  await page.setViewportSize({ width: 412, height: 839 })
  await page.goto('/#/pages/application/stock/stock_rukucommoditylist?chukucode=0')
  await front(page).getByRole('textbox', { name: '选择入库数量' }).nth(4).focus()
  await page.setViewportSize({ width: 412, height: 500 })
  await inSight('选择入库数量', 4)
})
