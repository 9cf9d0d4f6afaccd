import type { AreaPlaces } from './index'

const area = 'pages/quanzih5'
/** The lists find the circle where its home has left it. */
const home = { route: 'pages/book/quanzihome', values: { id: 1 } }
const help = { route: `${area}/hudongdetail`, values: { id: 1 } }

export default {
  pages: [
    help,
    { route: `${area}/huodongdetail`, values: { id: 2 } },
    { route: `${area}/zixundetail`, values: { id: 3 } },
    { route: `${area}/photodetail`, values: { id: 4 } },
    { route: `${area}/huzhuhome`, from: home, taps: ['互动'] },
    { route: `${area}/huodong`, from: home, taps: ['活动'] },
    { route: `${area}/zixun`, from: home, taps: ['资讯'] },
    { route: `${area}/photohome`, from: home, taps: ['相册'] },
    { route: `${area}/myhuodong`, from: home, taps: ['我的', '我创建的活动'] },
  ],
  opened: [
    { ...help, taps: ['选项'] },
    { route: `${area}/huodong`, taps: ['所有分类'] },
    { route: `${area}/addhuodong`, taps: ['活动分类'] },
    { route: `${area}/addzixun`, taps: ['资讯分类', '添加分类'] },
  ],
} satisfies AreaPlaces
