/*
 * Fills the friends' circle with sample posts, likes and comments. Each seed tells its age in
 * hours instead of a date, so the posts look recent whenever the seeding runs. The callback turns
 * a seed into a complete FriendPost, adds it, and then hangs the likes and comments on the id that
 * it got.
 */
import { seedOnce } from '../../core/index.ts'
import { stamp } from '../../core/times.ts'
import { posts, said } from './posts.ts'

/**
 * The pictures of a post are one text, joined by ",": views(2, 6) gives
 * "/scenery/2.svg,/scenery/6.svg". In scenery() the numbers 1, 5 and 9 all leave 1 when divided by
 * 4, so they share a sky and differ in their hills.
 */
const views = (...numbers: number[]) => numbers.map((number) => `/scenery/${number}.svg`).join()
const photo = (name: string) => `/static/moments/${name}.svg`

/**
 * Only the age and the author are required. The people in by, likes and comments are user ids, and
 * pictures is already joined, as imgUrl expects it.
 */
interface Seed {
  hours: number
  by: number
  text?: string
  pictures?: string
  place?: string
  likes?: number[]
  comments?: [by: number, text: string][]
}

/**
 * Names are tied to ids by position alone, here and in the next two lines, so a name put in
 * between would shift those after it. These six belong to both companies: 1 to 3 to the first, 51
 * to 53 to the second, whose two posts close the list.
 */
const [chen, zhou, lin, he, shen, lu] = [1, 2, 3, 51, 52, 53] as const
const [an, bai, cai, ding, fang, gao, hu, jiang, kong, liu] = [20, 21, 22, 23, 24, 25, 26, 27, 28, 29] as const
const [ma, ni, ouyang, peng, qian, sun, tang, wu, yang, zhao] = [30, 31, 32, 33, 34, 35, 36, 37, 38, 39] as const

/** What two companies have shared in the last weeks. */
const seeds: Seed[] = [
  {
    hours: 2,
    by: lin,
    text: '青岛的客户今天把样品确认了，三个月的跟进没有白费！感谢采购和仓库的同事一路加急 🙏',
    likes: [zhou, chen, fang, ding, cai],
    comments: [
      [zhou, '干得漂亮，月底请你喝咖啡'],
      [ding, '仓库随时待命💪'],
    ],
  },
  {
    hours: 5,
    by: ni,
    text: '本周生日会照旧在三楼茶水间，周五下午四点，蛋糕是草莓的。',
    pictures: photo('cake'),
    place: '上海市黄浦区南京东路 300 号',
    likes: [an, bai, cai, lin, sun, tang, ouyang],
    comments: [
      [bai, '谢谢倪姐，记得留一块给我'],
      [ma, '草莓的必须到'],
    ],
  },
  {
    hours: 20,
    by: hu,
    text: '周末徒步小队打卡天目山，全程 12 公里，没有一个人掉队。下一次去哪里，评论区投票！',
    pictures: views(0, 2, 4, 6, 8, 10, 3, 1, 7),
    place: '浙江省杭州市临安区天目山',
    likes: [chen, zhou, lin, jiang, gao, peng, yang],
    comments: [
      [jiang, '投莫干山一票'],
      [chen, '风景真好，下次叫上我'],
      [lin, '腿还在酸😂'],
    ],
  },
  {
    hours: 28,
    by: ding,
    text: '新货架今天全部上架完毕，拣货路线缩短了三分之一，欢迎大家来参观。',
    pictures: photo('warehouse'),
    likes: [chen, fang, sun, zhao],
  },
  {
    hours: 47,
    by: fang,
    text: '供应商大会的资料整理好了，需要的同事看这里 https://example.com/suppliers/2026.html。有问题直接找我。',
    likes: [an, wu],
    comments: [[wu, '收到，正好要用']],
  },
  {
    hours: 54,
    by: cai,
    text: '展位搭好啦！明天九点开馆，欢迎老客户新朋友来坐坐。',
    pictures: `${photo('booth')},${photo('desk')}`,
    place: '广州市海珠区广交会展馆',
    likes: [zhou, lin, liu, ni, yang],
    comments: [[zhou, '辛苦了，我明早第一班高铁到']],
  },
  { hours: 74, by: chen, text: '把小事做好，大事自然会来。祝大家新的一周顺利。', likes: [zhou, ni, ouyang, liu] },
  { hours: 80, by: sun, pictures: views(5, 9, 11, 1), place: '江苏省苏州市太湖', likes: [zhao, ma] },
  {
    hours: 98,
    by: ouyang,
    text: '欢迎新同事许若谷加入仓储部！学校里拿过机器人比赛的奖，以后设备坏了有人修了。',
    likes: [ding, sun, ma, zhao],
    comments: [[ding, '欢迎欢迎']],
  },
  { hours: 121, by: jiang, text: '深圳今天 28 度，穿短袖拜访客户。上海的同事保重。', likes: [kong, tang] },
  { hours: 146, by: liu, text: '温馨提示：本月报销截止到 25 日，发票记得贴平整。', likes: [bai, qian] },
  {
    hours: 170,
    by: yang,
    text: '第一次独立签单，虽然金额不大，但是记住这一天。',
    likes: [lin, zhou, cai, peng, hu, chen],
  },
  {
    hours: 196,
    by: zhou,
    text: '三季度目标完成 108%，感谢每一位伙伴。',
    pictures: photo('desk'),
    likes: [chen, lin, yang],
  },
  { hours: 222, by: an, text: '早起的人有日出看。', pictures: views(1, 5, 9), place: '上海市崇明区东滩' },
  { hours: 245, by: gao, text: '华东区客户答谢会圆满结束，下个月见。', likes: [peng, hu] },
  { hours: 270, by: kong, text: '推荐一本书：《沟通的方法》，对跑业务的同事很有用。', likes: [tang, jiang] },
  { hours: 301, by: ma, text: '叉车年检通过，安全第一。', likes: [ding] },
  { hours: 333, by: tang, text: '公司楼下新开的面馆不错，午餐可以试试。', likes: [kong, an, bai] },
  { hours: 360, by: wu, text: '今天收到一张手写的感谢卡，来自合作六年的包装厂。', likes: [fang, an] },
  { hours: 392, by: peng, text: '有没有一起打羽毛球的？周三晚上，还差两个人。', comments: [[hu, '算我一个']] },
  { hours: 420, by: qian, text: '月结完成，准时下班！', likes: [liu, bai] },
  { hours: 455, by: zhao, text: '盘点结束，账实相符。', likes: [ding, sun, ma] },
  { hours: 490, by: bai, pictures: views(2, 6), place: '浙江省湖州市安吉县' },
  { hours: 520, by: lin, text: '入职一周年，谢谢带我的师傅们。', likes: [zhou, cai, ni, ouyang, chen] },
  {
    hours: 4,
    by: shen,
    text: '新官网首页上线，感谢陆川通宵画的插画。',
    pictures: photo('desk'),
    likes: [he, lu],
    comments: [[lu, '值得！']],
  },
  { hours: 76, by: he, text: '工作室三岁了，路还长，慢慢走。', pictures: views(3), likes: [shen, lu] },
]

seedOnce('friendPosts', () => {
  // One moment for all posts keeps the distances between them exact.
  const now = Date.now()
  // Within each company the seeds run from the newest to the oldest. Going backwards adds the
  // oldest first, as if the posts had been written in that order; toReversed() leaves the list
  // itself as it is.
  for (const seed of seeds.toReversed()) {
    const creTime = stamp(new Date(now - seed.hours * 3_600_000))
    // A post stores text in every field, so what a seed leaves out becomes empty: one with
    // pictures alone gets an empty content.
    const { text: content = '', pictures: imgUrl = '', place: addr = '' } = seed
    // The post has to come first, as likes and comments refer to its id.
    const { id } = posts.add({ creId: seed.by, creTime, content, imgUrl, addr })
    for (const by of seed.likes ?? []) said.like(id, by, true)
    for (const [by, text] of seed.comments ?? []) said.comment(id, by, text)
  }
})
