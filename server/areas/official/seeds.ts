/*
 * Stores the example accounts, then the articles with their votes, comments and likes, and last
 * the followers with a greeting in their chats. Each step needs ids from the one before: articles,
 * followers and the greeting find their account by nickname, votes and comments hang on the
 * article's id, and likes on the comment's. A nickname changed in the list must therefore change
 * in the drafts and the follower lists too.
 */
import { seedOnce } from '../../core/index.ts'
import { dayFromNow } from '../../core/times.ts'
import { say } from '../messaging.ts'
import { drafts } from './articles.ts'
import {
  type Account,
  accounts,
  articleReactions,
  articles,
  commentReactions,
  engineId,
  followers,
  toHtml,
  topics,
} from './store.ts'

const contact = { name: '投稿与合作', text: '投稿请发到这里，附上姓名和联系方式，我们三个工作日内答复。' }
/**
 * Several accounts share this menu, and others pick from it by place: menu[0] is reading, menu[1]
 * is contact. Changing the order changes their menus too.
 */
const menu: Account['menu'] = [
  {
    name: '读文章',
    entries: [
      { name: '最新文章', newest: true },
      { name: '全部文章', link: '/web/#/articles' },
    ],
  },
  { name: '联系我们', entries: [contact] },
]

const list: Account[] = [
  {
    nickname: '外贸前线',
    icon: 'ship',
    introduce: '做了十五年外贸的几个人，每周写一篇踩过的坑。',
    menu: [
      menu[0]!,
      {
        name: '工具',
        entries: [
          { name: '汇率换算', link: '/web/#/tools/rates' },
          {
            name: '装柜件数',
            text: '20 尺柜约装 28 立方米，40 尺高柜约装 68 立方米。单箱体积乘以件数，再留一成空隙。',
          },
        ],
      },
      menu[1]!,
    ],
  },
  { nickname: '仓储手记', icon: 'warehouse', introduce: '仓库里的小改进，当天就能试。', menu },
  { nickname: '表格里的功夫', icon: 'table-2', introduce: '一次学一个技巧，少加一次班。', menu },
  { nickname: '#Q&A#', icon: 'languages', introduce: '商务英语问答：能直接抄进邮件的句子。', menu },
  { nickname: '会议室观察', icon: 'presentation', introduce: '开会、纪要和协作，用数据说话。', menu: [menu[0]!] },
  { nickname: '好好坐着', icon: 'armchair', introduce: '写给每天坐八小时的人。', menu: [] },
]

const [chen, zhou, lin, fang, liu, ma, ouyang] = [1, 2, 3, 20, 29, 30, 32] as const

/** What colleagues have said to an article, by its title's beginning. */
const said: Record<string, [userId: number, text: string, likedBy?: number[]][]> = {
  一小时的会: [
    [ouyang, '已经把周一的例会改成四十分钟了，第一次开到第三十八分钟结束。', [chen, zhou, liu]],
    [zhou, '“写不出问题就不该上会”，说得好。', [lin]],
    [ma, '仓库的早会站着开，十分钟足够。', [chen, lin, fang, ouyang]],
    [liu, '先读五分钟这一条，财务例会试了两次，确实少了很多重复提问。'],
    [fang, '希望客户也看到这篇。', [lin, zhou]],
    [chen, '下周起各部门都试一试，月底看看效果。', [ouyang]],
  ],
  'FOB、CIF': [
    [lin, '终于分清 CIF 的风险和运费了，图存下来发给新同事。', [zhou, fang]],
    [fang, '上个月宁波那票货就是在堆场出的事，当时要是用 FCA 就好了。', [lin]],
  ],
  库位不是: [[ma, '我们 A 类按季度换，保温杯和风扇正好对调。', [lin, chen]]],
  XLOOKUP: [[liu, '编号是文本这一条，每个月都有人问我。', [lin]]],
}

seedOnce('officialAccounts', () => {
  const ids = new Map(list.map((account) => [account.nickname, accounts.add(account).id]))
  // The oldest article goes in first, so ids rise with the date of publication. toSorted leaves
  // the drafts themselves untouched.
  for (const draft of drafts.toSorted((one, other) => other.days - one.days)) {
    const { account, days, hour, text, likes, votes = [], icon, title, introduce, reads, closed } = draft
    const publishTime = `${dayFromNow(-days)} ${String(hour).padStart(2, '0')}:00:00`
    // The draft's likes are kept apart from those given here, which articleReactions counts.
    const own = { icon, title, introduce, reads, closed, likesElsewhere: likes }
    const { id } = articles.add({ ...own, accountId: ids.get(account)!, publishTime, content: toHtml(text) })
    // Here days counts forward from today, whereas the article's own days count back.
    for (const { title, days, options } of votes) {
      topics.add({ articleId: id, title, options, endTime: `${dayFromNow(days)} 18:00:00` })
    }
    // The first key that begins the title wins; an article without a match gets no comments.
    const [, comments = []] = Object.entries(said).find(([start]) => title.startsWith(start)) ?? []
    comments.forEach(([userId, content, likedBy = []], minute) => {
      // Relies on the article's time being a full hour: 08:00:00 becomes 08:10:00 for the first
      // comment, 08:11:00 for the second.
      const comment = articleReactions.comment(id, userId, content, publishTime.replace(':00:', `:${10 + minute}:`))
      for (const reader of likedBy) commentReactions.like(comment.id, reader)
    })
  }
  for (const [userId, names] of [
    [chen, ['外贸前线', '会议室观察']],
    [zhou, ['外贸前线', '#Q&A#', '会议室观察']],
    [lin, ['外贸前线', '仓储手记', '#Q&A#', '好好坐着']],
  ] as const) {
    for (const name of names) followers.add({ accountId: ids.get(name)!, userId })
    const greeting = { messageType: 2, text: '感谢关注！每周二、周四早上八点更新，有问题可以直接在这里留言。' }
    const yesterday = Date.now() - 86_400_000
    // Only this one account greets, and all three readers above follow it. The message carries a
    // time 24 hours back.
    say({ userId: engineId(ids.get('外贸前线')!), type: 'private', targetId: String(userId), ...greeting }, yesterday)
  }
})
