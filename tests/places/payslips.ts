/*
 * Describes the tax and post pages: details by id, sheets by taps, and two post pages once more
 * for staff.
 */
import type { AreaPlaces } from './index'

const taxes = 'pages/application/taxes'
const post = 'pages/application/post'
/**
 * Taps in their order, not data: the field that opens the choice, the entry chosen, and the button
 * that confirms it.
 */
const companies = ['纳税公司', '远山供应链管理（苏州工业园区）有限公司', '确定']
/**
 * Fixed at both ends, so the list doesn't move with the day of the run.
 */
const period = { startTime: '2026-01-01', endTime: '2099-12-31' }

export default {
  pages: [
    { route: `${taxes}/taxes_list`, values: { ...period, name: '远山贸易有限公司', taxComid: 1 } },
    { route: `${taxes}/taxes_detail`, values: { id: 2 } },
    { route: `${post}/post_detial`, values: { id: 2 } },
    { route: `${post}/post_addpos`, values: { id: 2, flag: 0 } },
  ],
  opened: [
    { route: `${taxes}/taxes_home`, taps: ['增加'] },
    { route: `${taxes}/taxes_home`, taps: companies },
    { route: `${taxes}/taxes_category`, taps: ['新增'] },
    { route: `${taxes}/taxes_addnew`, values: { id: 2 } },
    { route: `${post}/post_addnew`, values: { postid: 2 }, taps: ['上级岗位'] },
  ],
  staff: [{ route: `${post}/post_home` }, { route: `${post}/post_detial`, values: { id: 2 } }],
} satisfies AreaPlaces
