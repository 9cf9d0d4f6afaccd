import type { CircleMemberProfile } from '../../src/pages/quanzih5/types.ts'
import { people, reactions, records, seedOnce, type Stored, transaction } from '../core/index.ts'
import { dayFromNow, stamp } from '../core/times.ts'

/** Community circles, whose members come from any company. The friends' circle shows a user's circles and their posts. */
export interface Circle {
  name: string
  /** Public address of the logo. */
  img: string
  /** Public addresses of the banners, joined by ",". */
  quanBanner: string
  addr: string
  trade: string
  /** Marks the circle of a school; older circles lack it. */
  schoolQuan?: string
  creId: number
  creTime: string
}

/** 0 mutual help, 1 activity, 2 news, 3 album. */
export type PostKind = 0 | 1 | 2 | 3

/** What members post. The kinds fill different fields; what a kind lacks is the empty text. */
export interface CirclePost {
  quanId: number
  flag: PostKind
  /** Its category, which belongs to the kind and is the same in all circles. */
  classN: number
  creId: number
  creTime: string
  title: string
  description: string
  /** Formatted text. */
  content: string
  imgUrl: string
  addr: string
  newAddr: string
  startTime: string
  endTime: string
  moneyName: string
  phone: string
  count: string
}

/** How a user shows in the circles, under the user's own id, as far as they have said. */
export type CircleProfile = Partial<Omit<CircleMemberProfile, 'id'>>

export const circles = records<Circle>('circles')
export const circleMembers = records<{ quanId: number; userId: number }>('circleMembers')
export const circleProfiles = records<CircleProfile>('circleProfiles')
export const circlePosts = records<CirclePost>('circlePosts')
export const circlePostClasses = records<{ flag: PostKind; name: string }>('circlePostClasses')
export const circleComments = reactions('circlePosts')

export function joinCircle(quanId: number, userId: number): void {
  if (!circleMembers.find({ quanId, userId })) circleMembers.add({ quanId, userId })
}

/** The circles that a user has joined, in the order of joining. */
export const circlesOf = (userId: number): Stored<Circle>[] =>
  circleMembers.where({ userId }).flatMap(({ quanId }) => circles.get(quanId) ?? [])

/** Makes a circle, whose first member is its creator. */
export const addCircle = (values: Omit<Circle, 'creTime'>): Stored<Circle> =>
  transaction(() => {
    const circle = circles.add({ ...values, creTime: stamp() })
    joinCircle(circle.id, circle.creId)
    return circle
  })

/** Removes a circle with its posts; its members stay in their other circles. */
export const removeCircle = (quanId: number): void =>
  transaction(() => {
    for (const { id } of circlePosts.where({ quanId })) removeCirclePost(id)
    circleMembers.removeWhere({ quanId })
    circles.remove(quanId)
  })
export function removeCirclePost(id: number): void {
  circleComments.forget(id)
  circlePosts.remove(id)
}

/** The posts of these circles that fit, the newest first. */
export const findCirclePosts = (quanIds: number[], fits: Partial<CirclePost> = {}, title = ''): Stored<CirclePost>[] =>
  circlePosts
    .where(fits)
    .filter((post) => quanIds.includes(post.quanId) && post.title.includes(title.trim()))
    .toReversed()

/** A post as requests answer it, with its category and its author as they are called today. */
export function circlePostRecord(post: Stored<CirclePost>, origin: string) {
  const person = people.get(post.creId)
  const { name, avatar, skill } = circleProfiles.get(post.creId) ?? {}
  return {
    ...post,
    className: circlePostClasses.get(post.classN)?.name ?? '',
    creName: name || person?.name || '',
    // Profiles hold public addresses, people a path below the admin server's.
    creAvatar: avatar || (person?.avatar ? `${origin}/admin${person.avatar}` : ''),
    creSkill: skill || person?.responseName || '',
  }
}

seedOnce('circles', () => {
  const [chen, zhou, fang, he, shen] = [1, 2, 24, 51, 52] as const
  const classIds = (['求助与合作', '行业活动', '市场动态', '活动照片'] as const).map(
    (name, flag) => circlePostClasses.add({ flag: flag as PostKind, name }).id,
  )
  const circle = (
    name: string,
    trade: string,
    addr: string,
    [img, ...banners]: [string, ...string[]],
    [creId, ...others]: [number, ...number[]],
  ) => {
    const quanBanner = banners.map((file) => `/admin/static/${file}.svg`).join()
    const { id } = addCircle({ name, img: `/admin/static/circles/${img}.svg`, quanBanner, addr, trade, creId })
    for (const userId of others) joinCircle(id, userId)
    return id
  }
  const trade = circle(
    '长三角贸易人',
    '贸易',
    '上海市',
    ['trade', 'circles/harbour', 'moments/booth'],
    [chen, zhou, fang, he],
  )
  const design = circle('设计师下午茶', '设计', '上海市', ['design', 'circles/studio'], [he, shen, chen])

  const empty = { content: '', imgUrl: '', addr: '', newAddr: '', startTime: '', endTime: '', moneyName: '', phone: '' }
  const post = (
    quanId: number,
    flag: PostKind,
    creId: number,
    title: string,
    description: string,
    more: Partial<CirclePost> & { creTime: string },
  ) =>
    circlePosts.add({
      ...empty,
      count: '',
      quanId,
      flag,
      classN: classIds[flag]!,
      creId,
      title,
      description,
      ...more,
    }).id
  const help = post(trade, 0, fang, '求推荐可靠的冷库托盘厂家', '需要零下 25 度可用的塑料托盘，约 2000 片。', {
    creTime: `${dayFromNow(-9)} 10:24:36`,
    addr: '上海市',
    endTime: dayFromNow(30),
    content: '<p>尺寸 1200×1000，要求出具低温跌落检测。</p>',
  })
  circleComments.comment(help, zhou, '宁波有一家我们合作过，私信你电话。', `${dayFromNow(-9)} 11:02:15`)
  post(trade, 1, chen, '仓储效率沙龙', '三家企业分享拣货动线的改造经验，会后参观苏州新仓。', {
    creTime: `${dayFromNow(-6)} 15:40:08`,
    addr: '江苏省苏州市',
    startTime: dayFromNow(12),
    endTime: dayFromNow(9),
    moneyName: '免费',
    phone: '13800000001',
    count: '40',
    content: '<p>14:00 签到，14:30 开始。</p>',
  })
  post(trade, 2, zhou, '布草价格本月小幅回落', '棉纱价格连续三周下行，酒店布草报价随之下调约 2%。', {
    creTime: `${dayFromNow(-3)} 09:15:52`,
    addr: '江苏省南通市',
    content: '<p>建议年度合同约定按季度调价。</p>',
  })
  post(design, 0, shen, '找一位会做包装打样的朋友', '礼盒结构已定，需要三天内出样。', {
    creTime: `${dayFromNow(-1)} 17:30:21`,
    endTime: dayFromNow(14),
  })
})
