/*
 * Two finished group chats are written down here in a short notation and turned into timed
 * messages. A helper takes rows of day, hour and spoken lines, and gives every line a time, a
 * sender and a message type. The messaging service seeds its groups and messages from the exported
 * array and offers the same ids and names as choices in a desk action. Times are worked out from
 * the current date when the module loads, so the talks stay recent relative to that moment.
 */
import { MESSAGE_TYPE } from '../../../src/pages/service/chats.ts'

/** Groups from the time before the admin server kept the chats. */
interface OlderGroup {
  /** Begins with "QZ". */
  groupId: string
  name: string
  /**
   * Ids of people. Once seeded, this list decides whom a group message reaches, so whoever speaks
   * in the talk should stand here too.
   */
  members: number[]
  talk: { at: number; from: number; messageType: number; text?: string; remote?: string }[]
}

const [chen, zhou, lin, ding, fang, jiang, ni] = [1, 2, 3, 23, 24, 27, 31] as const
const day = 24 * 60 * 60_000

/** What was said on some days, one message every few minutes from a time in the morning or afternoon on. */
function talk(...days: [ago: number, hour: number, said: [from: number, text: string][]][]): OlderGroup['talk'] {
  return days.flatMap(([ago, hour, said]) => {
    // Goes back whole days of 24 hours, then sets the local clock: a row starting with 24, 9
    // begins 24 days ago at 09:12:00. setHours returns milliseconds, which the next step adds to.
    const start = new Date(Date.now() - ago * day).setHours(hour, 12, 0, 0)
    return said.map(([from, text], index) => {
      // Lines follow each other by 2 minutes 20 seconds, so the third line of a talk begun at
      // 09:12:00 is at 09:16:40.
      const at = start + index * 140_000
      // A leading slash marks the path of a picture. A spoken text must therefore not begin with
      // one, or it would go out as an image.
      const picture = text.startsWith('/')
      const content = picture
        ? { messageType: MESSAGE_TYPE.IMAGE, remote: text }
        : { messageType: MESSAGE_TYPE.TEXT, text }
      return { at, from, ...content }
    })
  })
}

export const olderGroups: OlderGroup[] = [
  {
    groupId: 'QZ5f0c2b7e41d84a9c',
    name: '青岛样品间筹备',
    members: [chen, zhou, lin, ding, fang, ni],
    talk: talk(
      [
        24,
        9,
        [
          [chen, '样品间的租约签好了，下月初可以进场，大家在这个群里同步进度'],
          [ni, '地址发一下，我去办门禁和宽带'],
          [chen, '市南区香港中路 76 号，B 座 1203'],
          [ni, '收到，门禁每人一张，需要的接龙'],
          [zhou, '我要一张'],
          [lin, '我也要，客户来访多半是我接待'],
          [fang, '采购这边两张，我和吴桐'],
          [ding, '仓库一张就够'],
          [ni, '好的，一共五张，周五前办好'],
        ],
      ],
      [
        19,
        14,
        [
          [fang, '货架问了三家，最低的 4 层承重 200 公斤，含安装 1.86 万'],
          [zhou, '保温杯和餐具不重，承重 120 就够，能不能再便宜点？'],
          [fang, '120 的 1.52 万，颜色只有白和浅灰'],
          [chen, '浅灰吧，和展厅的地板搭'],
          [fang, '好，今天下单，七天到货'],
          [ding, '到货那天我带两个人过去装，顺便把第一批样品拉过去'],
          [chen, '辛苦丁主管'],
        ],
      ],
      [
        12,
        10,
        [
          [ding, '货架到了，少了四块层板，已经让厂家补发'],
          [fang, '我催一下，最迟后天'],
          [ni, '宽带今天装好了，Wi-Fi 密码贴在路由器背面'],
          [lin, '样品清单我按系列排好了：保温杯 26 款、餐具 18 套、收纳 31 件'],
          [lin, '还差两款新色的保温杯，工厂说周三寄'],
          [zhou, '新色一定要赶上，青岛那家客户点名要看'],
          [ding, '周三寄的话，周五能到，我留了位置'],
          [lin, '谢谢丁主管😊'],
        ],
      ],
      [
        6,
        15,
        [
          [ding, '层板补齐了，样品上架八成'],
          [ni, '窗帘和灯今天也装好了，晚上看效果不错'],
          [chen, '墙面用的主视觉定这张，大家看看'],
          [chen, '/static/splash/yuanshan.jpg'],
          [zhou, '好看，和画册是一套'],
          [lin, '赞！客户拍照也好看'],
          [fang, '那我让广告公司按这个做，2.4 米 × 3 米'],
          [ni, '物业要求用阻燃材料，记得写进合同'],
          [fang, '写了，他们有检测报告'],
        ],
      ],
      [
        2,
        16,
        [
          [lin, '新色到了！比照片好看'],
          [zhou, '客户改到下周二上午十点来，三个人'],
          [ni, '我订了会议室和午餐，有一位吃素'],
          [lin, '介绍的资料中英文都印好了，各二十份'],
          [ding, '空调滤网换过了，提前一小时开就行'],
          [fang, '墙面明天上午贴完'],
          [chen, '很好，周一下午四点我们在样品间走一遍流程'],
          [zhou, '收到'],
          [lin, '收到'],
          [fang, '收到，我带上报价单'],
          [ding, '收到'],
          [ni, '钥匙在前台，登记一下就能拿'],
        ],
      ],
    ),
  },
  {
    groupId: 'QZ8d31e6a09b7f4c52',
    name: '年会节目组',
    members: [lin, jiang, ni],
    talk: talk([
      9,
      17,
      [
        [ni, '年会节目报名到月底，我们出一个吧？'],
        [jiang, '合唱？我可以弹吉他'],
        [lin, '好呀，选一首大家都会的'],
        [jiang, '《海阔天空》？'],
        [ni, '可以，每周四下班后练半小时'],
        [lin, '会议室我来订'],
        [ni, '那就说定了🎤'],
      ],
    ]),
  },
]
