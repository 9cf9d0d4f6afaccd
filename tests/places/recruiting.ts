/*
 * Opens recruiting pages with whole records under `value`, so that these have their content from
 * the address, and others by id, name or taps; the virtual teams are described here too. addressOf
 * turns the records into query text, so their keys, odd spellings included, are what a page has to
 * go by.
 */
import type { AreaPlaces } from './index'

const recruit = 'pages/application/recruit'
const team = 'pages/application/virtual_team'

/**
 * Belongs to `creId` 9004. Two entries in `opened` spread it and then set `creId: 1`, the same as
 * in the résumé below. The order matters: a `creId` written before the spread would be overwritten
 * with 9004 again.
 */
const ad = {
  id: 1,
  messageId: 70_001,
  name: '售后工程师（华南区，需经常出差）',
  money: '9000-13000',
  workAddr: '深圳市',
  workExpressice: '2年以上',
  positonDescrib: '接听客户来电，记录并跟进问题直到解决。',
  positonTag: '客服',
  positongWelfare: '加班补贴,年终奖',
  userName: '付蕾',
  userPosition: '人力资源经理',
  companyName: '启明仪器',
  companyAddr: '上海市闵行区紫星路588号',
  userAvatar: '/static/recruit/qiming.svg',
  copanyAvatar: '',
  phone: '13800009004',
  creId: 9004,
}
const resume = { id: 1, name: '郑思齐', sex: '男', birthday: '1994-03', phone: '13800009100', creId: 1 }
/**
 * Goes along as a full record, while `recruit_company` is given only an id.
 */
const company = { id: 4, companyName: '启明仪器', allImage: '', companyContent: '研发和生产工业检测设备。' }
const news = { title: '写好一份简历的五个要点', imgUrl: '', ziXunContent: '把最近的经历写在最前面。' }

export default {
  pages: [
    { route: `${recruit}/recruit_postdetail`, values: { value: ad } },
    { route: `${recruit}/recruit_data`, values: { value: resume } },
    { route: `${recruit}/recruit_city`, values: { id: 3 } },
    { route: `${recruit}/recruit_company`, values: { companyid: 7 } },
    { route: `${recruit}/company_introduce`, values: { value: company } },
    { route: `${recruit}/jizhaogangwei`, values: { id: 3, name: '运营' } },
    { route: `${recruit}/recruit_position`, values: { name: '设计' } },
    { route: `${recruit}/recruit_info_det`, values: { value: news } },
    { route: `${team}/virtual_team_detail`, values: { id: 1 } },
  ],
  opened: [
    { route: `${recruit}/recruit_postdetail`, values: { value: { ...ad, creId: 1 } } },
    { route: `${recruit}/recruit_post`, values: { value: { ...ad, creId: 1 } }, taps: ['福利待遇'] },
    { route: `${recruit}/recruit_recjob`, taps: ['搜索'] },
    { route: `${recruit}/hot_post`, taps: ['联系我们'] },
    { route: `${recruit}/recruit_position`, values: { name: '设计' }, taps: ['全国'] },
    { route: `${team}/virtual_team_add`, values: { id: 1 } },
    { route: `${team}/virtual_team_type`, taps: ['新增'] },
  ],
} satisfies AreaPlaces
