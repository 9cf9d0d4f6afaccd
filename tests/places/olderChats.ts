/*
 * Opens older chat pages by values, and the group's settings by a tap within its chat.
 */
import type { AreaPlaces } from './index'

/**
 * Also the `from` values of the settings page, which has to start in this very group.
 */
const group = { chromalltitle: '青岛样品间筹备', targetId: 'QZ5f0c2b7e41d84a9c' }
/**
 * A nested list, which has to travel in the address as `userList`.
 */
const people = [
  { id: 2, name: '周明远', avatar: '/portrait/2.png' },
  { id: 3, name: '林小雨', avatar: '/portrait/3.png' },
]

export default {
  pages: [
    { route: 'pages/news/chatroom_setpeople', values: { userList: people, groupId: group.targetId } },
    { route: 'pages/news/room', values: { targetId: 27, type: 1, callSelect: 'single', userName: '江一帆' } },
    { route: 'pages/news/invite', values: { userid: 2, mediaType: 0 } },
    { route: 'pages/news/group_chatall_old', values: group },
    {
      route: 'pages/news/group_chat_set',
      from: { route: 'pages/news/group_chatall_old', values: group },
      taps: ['选项'],
    },
  ],
} satisfies AreaPlaces
