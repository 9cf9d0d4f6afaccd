/*
 * Leads to the meeting pages by taps from their lists and form instead of by ids, so the tapped
 * titles must match the texts shown there.
 */
import type { AreaPlaces } from './index'

const meeting = 'pages/application/meeting'

/**
 * Start of the detail page and, one tap further, of the signature page.
 */
const received = { route: `${meeting}/meetingList` }

export default {
  pages: [
    { route: `${meeting}/meetingDetail`, from: received, taps: ['明年经营计划讨论'] },
    { route: `${meeting}/meetingDetailEdit`, from: { route: `${meeting}/meetListforme` }, taps: ['年度表彰名单评审'] },
    { route: `${meeting}/meetqianming`, from: received, taps: ['明年经营计划讨论', '签名确认'] },
    { route: `${meeting}/meetchoosepeople`, from: { route: `${meeting}/addnewmeeting` }, taps: ['汇报人员'] },
  ],
  opened: [
    { route: `${meeting}/meetingDetail`, from: received, taps: ['银行授信沟通会', '会议签发'] },
    { route: `${meeting}/addnewmeeting`, taps: ['开始时间'] },
  ],
} satisfies AreaPlaces
