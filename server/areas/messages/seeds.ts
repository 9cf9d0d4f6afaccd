/*
 * Gives the people portraits and fills the chat lists with sample talks. The first seed stores a
 * picture path for each person, and the route draws the picture from the id in that path. The
 * second seed creates two groups and sends its lines through the same function as other chat
 * messages, which writes the receivers' lists. It then writes each sender's own list and clears
 * older unread counts. Chat entries copy the pictures of people, which is why portraits come
 * before chats.
 */
import { ConversationType, MESSAGE_TYPE } from '../../../src/pages/service/chats.ts'
import { people, seedOnce } from '../../core/index.ts'
import { sendDrawing } from '../../core/drawings.ts'
import { web } from '../../core/http.ts'
import { entries, groups, listed, say } from './chats.ts'

/** Whose face is a woman's. */
const women = new Set([1, 3, 20, 21, 22, 24, 31, 32, 36, 52])

/** Colleagues have faces; one of them hasn't got round to it yet. */
seedOnce('portraits', () => {
  for (const { id, name, avatar } of people.where()) {
    // A picture already set is kept. Otherwise the path follows from the id, such as
    // /portrait/3.png, and one colleague is left with an empty path.
    const face = avatar || (name === '许若谷' ? '' : `/portrait/${id}.png`)
    people.patch(id, { avatar: face, sex: women.has(id) ? 2 : 1 })
  }
})

const grounds = ['#dbe7fb', '#d9f0e6', '#fdebd3', '#eae2fa', '#fbe0e0', '#d8eef5']
const clothes = ['#427cdf', '#2fa08f', '#e08a3c', '#7d63c9', '#d1606c', '#3d5a80', '#8a9a5b']
const hairs = ['#2b2523', '#3d2f2a', '#1f2430', '#56392b']
const skins = ['#f6d3b8', '#f1c8a8', '#e9b892']

/** A drawn face of its own for each of the people. */
web.get('/admin/portrait/:id{[0-9]+\\.\\w+}', (context) => {
  // parseInt stops at the dot, so "12.png" gives 12. The route's pattern makes sure that digits
  // come first.
  const id = Number.parseInt(context.req.param('id'))
  // The same id gets the same colours on every request. Each step shares no factor with the length
  // of its list, so successive ids run through all its colours; keep that when adding one. For id
  // 3 the ground is 15 % 6 = 3, the fourth colour.
  const pick = (from: string[], step: number) => from[(id * step) % from.length]!
  const [ground, cloth, hair, skin] = [pick(grounds, 5), pick(clothes, 3), pick(hairs, 7), pick(skins, 2)]
  const long = women.has(id)
  // SVG paints in the order of its elements: this part goes behind the head, the front part is
  // laid over the face.
  const back = long
    ? `<path d="M27 46c0-20 10-29 23-29s23 9 23 29v28H27Z" fill="${hair}"/>`
    : `<path d="M30 42c0-16 8-24 20-24s20 8 20 24v6H30Z" fill="${hair}"/>`
  const front = long
    ? `<path d="M33 44c1-12 8-17 20-17 9 0 14 6 14 17-9-2-15-5-19-11-2 6-7 10-15 11Z" fill="${hair}"/>`
    : `<path d="M33 41c0-10 7-16 18-16s16 6 16 16c-5-1-8-4-10-7-7 4-15 6-24 7Z" fill="${hair}"/>`
  // Ids that leave 1 when divided by 4 wear glasses, such as 1, 5 and 21.
  const glasses =
    id % 4 === 1
      ? '<g fill="none" stroke="#4a4f5a" stroke-width="1.6"><circle cx="42" cy="48" r="5.5"/><circle cx="58" cy="48" r="5.5"/><path d="M47.5 47h5"/></g>'
      : ''
  return sendDrawing(
    context,
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100"><rect width="100" height="100" fill="${ground}"/>${back}<path d="M14 100c2-18 16-25 36-25s34 7 36 25Z" fill="${cloth}"/><path d="M42 62h16v14c0 5-16 5-16 0Z" fill="${skin}"/><ellipse cx="50" cy="48" rx="17" ry="20" fill="${skin}"/>${front}<g fill="#2f2a2a"><circle cx="42.5" cy="48" r="1.9"/><circle cx="57.5" cy="48" r="1.9"/></g><path d="M44.5 57.500c3 3 8 3 11 0" fill="none" stroke="#b5584f" stroke-width="1.9" stroke-linecap="round"/>${glasses}</svg>`,
    192,
  )
})

/** What newcomers find: talks that an office has in a week. */
seedOnce('chats', () => {
  const [chen, zhou, lin, jiang, liu, he, shen, lu] = [1, 2, 3, 27, 29, 51, 52, 53] as const
  // The prefix QL is what makes isGroup treat the target as a group; without it the id would be
  // looked up as a person.
  const weekend = `QL${'0'.repeat(32)}weekend`
  const exhibition = `QL${'0'.repeat(32)}exhibition`
  groups.add({ groupId: weekend, name: '周末徒步小队', members: [chen, zhou, lin, 26, jiang], applytypeId: '' })
  groups.add({ groupId: exhibition, name: '广交会筹备', members: [zhou, lin, 22, 24, liu, 31, 38], applytypeId: '' })

  const minute = 60_000
  // Taken once, so that the message times and the cutoff for unread entries at the end count from
  // the same moment.
  const now = Date.now()
  /** Minutes ago, who, to whom, what. */
  const said: [ago: number, from: number, to: number | string, text: string][] = [
    [4420, zhou, exhibition, '展位定下来了，在 12.1 馆 C 区，位置不错'],
    [4405, 22, exhibition, '样品清单我今天整理出来，大家看看还缺什么'],
    [4390, lin, exhibition, '新款保温杯记得带两套颜色，去年客户问得最多的就是它'],
    [4385, 31, exhibition, '酒店订好了，离展馆走路十分钟'],
    [2980, chen, lin, '小雨，青岛那家客户的回访做完了吗？'],
    [2965, lin, chen, '做完了陈总，他们下个月想追加两个柜，细节我写在日报里了'],
    [2960, chen, lin, '很好👍 有需要我出面的地方随时说'],
    [1500, liu, zhou, '周经理，上周的差旅发票还差两张高铁票'],
    [1490, zhou, liu, '好的，下午给你送过去'],
    [1445, 26, weekend, '周六天气预报是晴天，走起？'],
    [1440, lin, weekend, '走起！我带水果🍊'],
    [1432, chen, weekend, '八点在公司楼下集合，别迟到哦'],
    [130, zhou, lin, '报价单我看过了，第三页的交期改成 45 天就可以发'],
    [126, lin, zhou, '收到，马上改'],
    [95, lin, zhou, '改好发给客户了，他们说今天下班前回复'],
    [38, zhou, lin, '辛苦了！明早的例会你来讲一下这个客户吧'],
    [21, jiang, lin, '小雨，深圳的样品到了吗？'],
    [16, zhou, chen, '陈总，三季度的销售数据整理好了，您什么时候方便看？'],
    [900, he, shen, '新官网的首页稿子很棒，客户一遍过'],
    [890, shen, he, '太好了😄 那我接着做内页'],
    [60, lu, he, '插画的第二版放在共享盘里了'],
  ]
  // Oldest first, since the list above isn't in order of time. Each message overwrites the chat's
  // entry, so the newest has to be stored last to be the one shown.
  for (const [ago, from, to, text] of said.toSorted(([one], [other]) => other - one)) {
    const target = String(to)
    const message = { text, msgtype: MESSAGE_TYPE.TEXT }
    const time = now - ago * minute
    say(people.get(from)!, target, { ...message, remote: '', sendTime: time })
    // The sender's own list, as the app writes it.
    const group = groups.find({ groupId: target })
    const { name: username, avatar } = group ? { ...group, avatar: '' } : people.get(target)!
    const type = group ? ConversationType.group : ConversationType.private
    // Writing in a chat clears the writer's own count. A message to lin 130 minutes ago raises
    // hers to 1, her answer at 126 sets it to 0, and the message at 38 makes it 1 again.
    listed(from, target, { type, username, avatar, content: text, msgtype: message.msgtype, time, unread: 0 })
  }
  // Only the last hour's messages still wait to be read.
  for (const entry of entries.where(({ time }) => time < now - 61 * minute)) entries.patch(entry.id, { unread: 0 })
})
