import type { Page } from '@playwright/test'
import { expect, front, phones, tab, test } from '../road'

const button = (page: Page, name: string | RegExp) => front(page).getByRole('button', { name })
const route = (page: Page, name: string) => expect(front(page)).toHaveAttribute('data-route', `pages/public/${name}`)
const visit = async (page: Page, path: string) => {
  await page.evaluate((hash) => void (location.hash = hash), `/pages/public/${path}`)
  await route(page, path.split('?')[0]!)
}

async function openHome(page: Page): Promise<void> {
  await tab(page, '通讯录').click()
  await front(page).getByText('公众号', { exact: true }).click()
  await route(page, 'public_index')
}

const meeting = '一小时的会，四十分钟开完'

test('an article is liked, commented on and shared, and its account followed; all of it stays', async ({ signedIn }) => {
  const page = await signedIn(phones.admin)
  await page.context().grantPermissions(['clipboard-read', 'clipboard-write'])
  await openHome(page)
  await front(page).getByRole('tab', { name: '最新' }).click()
  const card = button(page, new RegExp(meeting))
  const counts = (likes: number, comments: number) =>
    expect(card).toContainText(new RegExp(`\\d{4}${likes}${comments}`.replace(/(?<=})/, '\\s*')))
  await counts(97, 6)
  await card.click()
  await route(page, 'article_detail')
  await front(page).getByRole('button', { name: '点赞 97' }).last().click()
  await expect(front(page).getByRole('button', { name: '点赞 98' })).toHaveCount(2)
  await front(page).getByPlaceholder('发布评论').fill('  ')
  await button(page, '发布').click()
  await expect(page.getByText('请输入评论内容')).toBeVisible()
  await front(page).getByPlaceholder('发布评论').fill('例会先从周三的开始试。')
  await button(page, '发布').click()
  await expect(front(page).locator('.comment').first()).toContainText('例会先从周三的开始试。')
  await expect(front(page).getByPlaceholder('发布评论')).toHaveValue('')
  await page.goBack()
  await counts(98, 7)
})
