/*
 * Takes in opinions, named or anonymous, and shows them to the administrators of the company they
 * were sent to. Saving adds a record; the list and the detail read the same records and pass them
 * through one shaping function, so both answer with the same fields. The seeds are added oldest
 * first, since the list reverses the records.
 */
import {
  endpoint,
  menuEntry,
  ok,
  pageOf,
  people,
  personOf,
  records,
  refuse,
  seedOnce,
  type Stored,
} from '../core/index.ts'
import { dayFromNow, stamp } from '../core/times.ts'

menuEntry('opinions', {
  name: '心声社区',
  icon: 'message-square-heart',
  requestAddr: '/pages/application/report/report_list',
})

interface Opinion {
  comId: number
  /** 0 for an anonymous one, of which nothing tells the author. */
  userId: number
  content: string
  createtime: string
}
const opinions = records<Opinion>('opinions')

/**
 * For the 0 of an anonymous opinion userId goes out as an empty text, and an author without a
 * record gets an empty name and avatar.
 */
function shown({ id, userId, content, createtime }: Stored<Opinion>) {
  const { name = '', avatar = '' } = people.get(userId) ?? {}
  return { id, userId: userId || '', name, avatar, content, createtime }
}

endpoint('ideasave', (call) => {
  const userId = call.has('userId') ? personOf(call.text('userId')).id : 0
  opinions.add({
    comId: call.number('commId'),
    userId,
    content: call.text('content'),
    createtime: stamp().slice(0, 16),
  })
  return ok()
})

endpoint('myIdeaList', (call) => {
  const { comId, role } = personOf(call.text('userId'))
  // No refusal: the page simply shows no list then.
  if (role !== 'admin') return { ret: 1, msg: '' }
  const { rows, pages } = pageOf(opinions.where({ comId }).toReversed(), call.number('pageNum'))
  return ok({ ideaList: rows.map(shown), page: { pages } })
})

endpoint('myIdeaDetial', (call) => {
  const { comId, role } = personOf(call.text('userId'))
  const opinion = opinions.get(call.text('ideaId'))
  // A missing opinion gives undefined here, which equals no company, so it meets the same refusal
  // as one of another company.
  if (role !== 'admin' || opinion?.comId !== comId) refuse('心声社区只能总经理查看')
  return ok({ ideaList: [shown(opinion)] })
})

seedOnce('opinions', () => {
  const texts: [userId: number, content: string][] = [
    [0, '仓库冬天太冷，夜班能不能加两台暖风机？'],
    [31, '建议每季度办一次跨部门的午餐会，新同事很难认识其他部门的人。'],
    [0, '加班餐补的标准三年没有变过了，周边的饭店都涨价了。'],
    [25, '客户拜访用车经常排不上，希望可以提前一天预约。'],
    [0, '谢谢公司安排的体检，很贴心。'],
  ]
  // Index 0 falls 20 days back at 12:15 and index 4 four days back at 12:47; a seventh text would
  // reach minute 63.
  texts.forEach(([userId, content], index) =>
    opinions.add({ comId: 100001, userId, content, createtime: `${dayFromNow(index * 4 - 20)} 12:${15 + index * 8}` }),
  )
})
