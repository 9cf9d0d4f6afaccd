import type { AreaPlaces } from './index'

const zhou = { id: 2, name: '周明远', phone: '13800000002', avatar: '/portrait/2.png', deptname: '销售部' }

export default {
  pages: [
    { route: 'pages/book/bookdept_user', values: { deptid: 3 } },
    { route: 'pages/book/newfriendscall', values: { ...zhou, company: '青禾设计' } },
    { route: 'pages/book/user_card', values: { userId: 2 } },
    { route: 'pages/book/user_info_call', values: zhou },
    { route: 'pages/book/user_info_callanother', values: zhou },
    { route: 'pages/book/usersetgangwei', values: { id: 2 } },
    { route: 'pages/book/usersethome', values: zhou },
    { route: 'pages/book/usersetrole', values: { id: 2 } },
  ],
  opened: [
    { route: 'pages/book/bookdept', taps: ['编辑部门'] },
    { route: 'pages/book/home', taps: ['新增'] },
    { route: 'pages/book/user_card', values: { userId: 2 }, taps: ['部门'] },
  ],
  staff: [{ route: 'pages/book/member_apply' }, { route: 'pages/book/user_card', values: { userId: 2 } }],
} satisfies AreaPlaces
