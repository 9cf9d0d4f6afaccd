import type { AreaPlaces } from './index'

const group = { chromalltitle: '青岛样品间筹备', targetId: 'QZ5f0c2b7e41d84a9c' }

export default {
  pages: [
    { route: 'pages/news/group_chatall_old', values: group },
    {
      route: 'pages/news/group_chat_set',
      from: { route: 'pages/news/group_chatall_old', values: group },
      taps: ['选项'],
    },
  ],
} satisfies AreaPlaces
