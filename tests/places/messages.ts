/*
 * Gives the chat pages the people, groups and notices that they show, carried in the address
 * rather than reached from a starting page.
 */
import type { AreaPlaces } from './index'

const zhou = { id: 2, name: '周明远', phone: '13800000002', avatar: '/portrait/2.png', deptname: '销售部' }
/**
 * The id is `QL`, 32 zeros and `weekend`, 41 characters in all. Pages that want a `groupId` get
 * this same id, so that both names mean one group.
 */
const hikers = { chromalltitle: '周末徒步小队', targetId: `QL${'0'.repeat(32)}weekend` }
/**
 * Passed whole as `value`, so addressOf has to fit a nested object into the query.
 */
const notice = {
  id: 1,
  title: '系统维护',
  content: '本周六 23:00 至次日 01:00 进行维护。',
  createtime: '2026-03-01 09:00:00',
}

export default {
  pages: [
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
    { route: 'pages/system/notice_detail', values: { value: notice } },
  ],
  opened: [
    { route: 'pages/news/chatroomall', values: hikers, taps: ['表情'] },
    { route: 'pages/news/chatroomall', values: hikers, taps: ['更多'] },
  ],
  staff: [{ route: 'pages/news/home' }],
} satisfies AreaPlaces
