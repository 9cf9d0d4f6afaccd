/*
 * Describes the public account pages, opened by values or from an account's own page.
 */
import type { AreaPlaces } from './index'

const at = 'pages/public'
/**
 * Serves the detail page and the way through it to the messages, so the tap falls on the same
 * account.
 */
const account = { id: 1, name: '外贸前线' }

export default {
  pages: [
    { route: `${at}/article_detail`, values: { id: 12, name: '会议室观察' } },
    { route: `${at}/public_detail`, values: account },
    { route: `${at}/public_news`, from: { route: `${at}/public_detail`, values: account }, taps: ['发消息'] },
    { route: `${at}/web_index`, values: { url: 'http://127.0.0.1/' } },
  ],
  opened: [
    { route: `${at}/article_detail`, values: { id: 12 }, taps: ['分享'] },
    { route: `${at}/public_news`, values: account, taps: ['工具'] },
  ],
} satisfies AreaPlaces
