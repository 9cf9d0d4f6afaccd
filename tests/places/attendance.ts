import type { AreaPlaces } from './index'

const attence = 'pages/application/attence'
const lastMonth = new Date(Date.now() - 32 * 86_400_000).toISOString().slice(0, 7)
const times = { workCount: 2, gotoworktime: '08:30', morcommutetime: '12:00', gooffwortime: '13:30' }

export default {
  pages: [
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
  ],
  opened: [
    { route: `${attence}/attence_dateset`, taps: ['15'] },
    { route: `${attence}/new_attence`, taps: ['考勤位置'] },
  ],
  staff: [{ route: `${attence}/attence_set` }, { route: 'pages/application/user_attence' }],
} satisfies AreaPlaces
