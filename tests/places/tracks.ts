import type { AreaPlaces } from './index'

const application = 'pages/application'

export default {
  pages: [{ route: `${application}/user_map`, values: { userId: 2 } }],
  opened: [
    { route: `${application}/user_map`, values: { userId: 2 }, taps: ['文本', '历史轨迹'] },
    { route: `${application}/user_locus`, taps: ['在线员工'] },
    { route: `${application}/user_trail`, taps: ['全部成员'] },
  ],
} satisfies AreaPlaces
