import type { AreaPlaces } from './index'

const area = 'pages/quanzih5'
/** The circle's other pages find it where its home has left it. */
const home = { route: 'pages/book/quanzihome', values: { id: 1 } }
const members = { route: `${area}/jingyinghome`, from: home, taps: ['精英录'] }

export default {
  pages: [
    home,
    members,
    { route: `${area}/jingyingdetal`, values: { id: 2 } },
    { route: `${area}/companydetail`, from: { route: `${area}/qiye` }, taps: ['青禾设计'] },
  ],
  opened: [
    { ...home, taps: ['选项'] },
    { ...members, taps: ['精英录', '+交换名片'] },
    { route: `${area}/zuzhi`, taps: ['所有分类'] },
  ],
} satisfies AreaPlaces
