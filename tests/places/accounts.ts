import type { AreaPlaces } from './index'

export default {
  pages: [
    { route: 'pages/login/tijiaochenggong', values: { type: 1 } },
    { route: 'pages/personal/writehang', values: { type: 2, value: '海阔凭鱼跃' } },
    { route: 'pages/reg/add_company_commit', values: { add_company_num: 100001, add_company_name: '远山贸易' } },
  ],
  opened: [
    { route: 'pages/login/register_mode', taps: ['加入企业'] },
    { route: 'pages/personal/personal_info', taps: ['性别'] },
    { route: 'pages/personal/system_set', taps: ['退出'] },
  ],
  staff: [{ route: 'pages/personal/personal_info' }],
} satisfies AreaPlaces
