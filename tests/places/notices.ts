/*
 * Describes the notice pages, some opened by values and two by the way a user takes to a notice
 * that waits for a signature.
 */
import type { AreaPlaces } from './index'

const notice = 'pages/application/notice'
/**
 * Spread whole, it leads to the page that its tap opens; `qianminhome` takes the same way and adds
 * a second tap.
 */
const toSign = { from: { route: `${notice}/qianshou_notice` }, taps: ['信息安全承诺书'] }

export default {
  pages: [
    { route: `${notice}/notice_detail`, values: { id: 22 } },
    { route: `${notice}/publish_notice`, values: { fullnameArry: '全部成员', isWhole: 1 } },
    { route: `${notice}/qianshou_detail`, ...toSign },
    { route: `${notice}/qianminhome`, from: toSign.from, taps: [...toSign.taps, '签名'] },
  ],
  opened: [
    { route: `${notice}/notice`, taps: ['新增'] },
    { route: `${notice}/notice_detail`, values: { id: 22 }, taps: ['未看'] },
  ],
} satisfies AreaPlaces
