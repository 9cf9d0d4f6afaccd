import { readdirSync } from 'node:fs'
import { toTexts, writeQuery } from '../src/platform/window/reference'

/** A page as a user finds it: opened with values, or by taps from another page. */
export interface Place {
  route: string
  values?: Record<string, unknown>
  /** What is tapped one after the other; the last tap opens the page, where it isn't open yet. */
  from?: { route: string; values?: Record<string, unknown> }
  taps?: string[]
}

const approve = 'pages/application/approve'
const attence = 'pages/application/attence'
const zhou = { id: 2, name: '周明远', phone: '13800000002', avatar: '/portrait/2.svg', deptname: '销售部' }
const hikers = { chromalltitle: '周末徒步小队', targetId: `QL${'0'.repeat(32)}weekend` }
const lastMonth = new Date(Date.now() - 32 * 86_400_000).toISOString().slice(0, 7)
const times = { workCount: 2, gotoworktime: '08:30', morcommutetime: '12:00', gooffwortime: '13:30' }
const notice = {
  id: 1,
  title: '系统维护',
  content: '本周六 23:00 至次日 01:00 进行维护。',
  createtime: '2026-03-01 09:00:00',
}
const purchase = { route: `${approve}/apply` }

/** The pages that need more than their address. */
const known: Place[] = [
  { route: `${approve}/Regionaltravel`, values: { approvalId: 5, needmoney: 7 } },
  { route: `${approve}/askleave`, values: { approvalId: 3 } },
  { route: `${approve}/regionalseal`, values: { approvalId: 7 } },
  { route: `${approve}/custom`, from: purchase, taps: ['采购申请'] },
  { route: `${approve}/cuschoosehome`, from: purchase, taps: ['采购申请', '用途'] },
  { route: `${approve}/torefer`, from: purchase, taps: ['用章申请', '提交到'] },
  { route: `${approve}/approve_apply_chaosongList`, values: {}, from: purchase, taps: ['请假申请', '抄送人'] },
  { route: `${approve}/approve_process_byme`, values: { applytypeId: 19, chooseback: 2 } },
  { route: `${approve}/approve_process_custombyme`, values: { applytypeId: 20, chooseback: 1 } },
  { route: `${approve}/approve_process_leavebyme`, values: { applytypeId: 15, chooseback: 1 } },
  { route: `${approve}/approve_process_sealbyme`, values: { applytypeId: 21, chooseback: 1 } },
  { route: `${approve}/approve_process_description`, values: { applytypeId: 20 } },
  { route: `${approve}/approve_process_desnew`, values: { applytypeId: 3 } },
  { route: `${attence}/attencedetail`, values: { attid: 1 } },
  { route: `${attence}/new_attence_sethome`, values: { attid: 1, showupdate: 1 } },
  {
    route: `${attence}/datedatail`,
    values: { datevalueList: [3, 2, 1].map((weekDay) => ({ weekDay, ...times, aftercommutetime: '17:30' })) },
  },
  { route: `${attence}/daydetail`, values: { daytime: '2026-10-10,2026-02-14', nodaytime: '2026-10-01' } },
  { route: `${attence}/month_person1`, values: { code: 3, month: lastMonth } },
  { route: `${attence}/month_person2`, values: { code: 3, month: lastMonth, userid: 22 } },
  { route: `${attence}/new_attence_members`, values: { checkdeptId: 3 } },
  { route: `${attence}/peopeldetail`, values: { peopelname: '陈晓岚,周明远,林小雨' } },
  { route: 'pages/application/publichao/public_home', values: { type: 1 } },
  { route: 'pages/book/bookdept_user', values: { deptid: 3 } },
  { route: 'pages/book/newfriendscall', values: { ...zhou, company: '青禾设计' } },
  { route: 'pages/book/user_card', values: { userId: 2 } },
  { route: 'pages/book/user_info_call', values: zhou },
  { route: 'pages/book/user_info_callanother', values: zhou },
  { route: 'pages/book/usersetgangwei', values: { id: 2 } },
  { route: 'pages/book/usersethome', values: zhou },
  { route: 'pages/book/usersetrole', values: { id: 2 } },
  { route: 'pages/login/tijiaochenggong', values: { type: 1 } },
  {
    route: 'pages/news/chatroom',
    values: { username: { targetId: 2, targetName: '周明远', targetAvatar: zhou.avatar } },
  },
  { route: 'pages/news/chatroom_xianqin', values: { heid: 2, hename: '周明远', heface: zhou.avatar } },
  { route: 'pages/news/chatroomall', values: hikers },
  { route: 'pages/news/chatroomall_set', values: { ...hikers, groupId: hikers.targetId } },
  { route: 'pages/news/chatroom_addpeople', values: { ...hikers, groupId: hikers.targetId } },
  { route: 'pages/news/group_chat_people', values: { groupId: hikers.targetId } },
  { route: 'pages/news/gengxin', values: { title: '新版本', content: '修复了一些问题' } },
  { route: 'pages/personal/writehang', values: { type: 2, value: '海阔凭鱼跃' } },
  { route: 'pages/reg/add_company_commit', values: { add_company_num: 100001, add_company_name: '远山贸易' } },
  { route: 'pages/system/notice_detail', values: { value: notice } },
]

/** What opens over a page: sheets, menus and drawers of every kind. */
const opened: Place[] = [
  { route: `${approve}/askleave`, values: { approvalId: 3 }, taps: ['开始日期'] },
  { route: `${approve}/regionalseal`, values: { approvalId: 7 }, taps: ['印章种类'] },
  { route: `${approve}/needapprove`, taps: ['全部类型'] },
  { route: `${approve}/approve_process_byme`, values: { applytypeId: 19, chooseback: 2 }, taps: ['驳回'] },
  { route: `${attence}/attence_dateset`, taps: ['15'] },
  { route: `${attence}/new_attence`, taps: ['考勤位置'] },
  { route: 'pages/book/bookdept', taps: ['编辑部门'] },
  { route: 'pages/book/home', taps: ['新增'] },
  { route: 'pages/book/user_card', values: { userId: 2 }, taps: ['部门'] },
  { route: 'pages/login/register_mode', taps: ['加入企业'] },
  { route: 'pages/news/chatroomall', values: hikers, taps: ['表情'] },
  { route: 'pages/news/chatroomall', values: hikers, taps: ['更多'] },
  { route: 'pages/personal/personal_info', taps: ['性别'] },
  { route: 'pages/personal/system_set', taps: ['退出'] },
]

/** Pages that look otherwise to staff: their own applications, and what they may not do. */
export const staffPlaces: Place[] = [
  { route: `${approve}/approve` },
  { route: `${approve}/approve_process_custombyme`, values: { applytypeId: 22, chooseback: 1 } },
  { route: `${approve}/approve_process_leavebyme`, values: { applytypeId: 15, chooseback: 1 } },
  { route: `${attence}/attence_set` },
  { route: 'pages/application/user_attence' },
  { route: 'pages/book/member_apply' },
  { route: 'pages/book/user_card', values: { userId: 2 } },
  { route: 'pages/news/home' },
  { route: 'pages/personal/personal_info' },
]

export const addressOf = ({ route, values = {} }: Place) => `#/${route}${writeQuery(toTexts(values))}`

/** Every built page, and what opens over some of them. */
export function allPlaces(): Place[] {
  const built = readdirSync('src/pages', { recursive: true, encoding: 'utf8' })
    .filter((file) => file.endsWith('.vue') && !file.includes('parts'))
    .map((file) => `pages/${file.slice(0, -4)}`)
    .toSorted()
  return [...built.map((route) => known.find((place) => place.route === route) ?? { route }), ...opened]
}
