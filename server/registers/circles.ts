import type { CirclePostFields, PostFlag } from '../../src/pages/quanzih5/parts/posts/types.ts'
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

/** What members post. */
interface CirclePost extends CirclePostFields {
  quanId: number
  flag: PostFlag
  classN: number
  creId: number
  creTime: string
}

/** How a user shows in the circles, under the user's own id, as far as they have said. */
export type CircleProfile = Partial<Omit<CircleMemberProfile, 'id'>>

export const circles = records<Circle>('circles')
export const circleMembers = records<{ quanId: number; userId: number }>('circleMembers')
export const circleProfiles = records<CircleProfile>('circleProfiles')
export const circlePosts = records<CirclePost>('circlePosts')
export const circlePostClasses = records<{ flag: PostFlag; name: string }>('circlePostClasses')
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
function removeCirclePost(id: number): void {
  circleComments.forget(id)
  circlePosts.remove(id)
}

/** The posts of these circles that fit, the newest first. */
export const findCirclePosts = (quanIds: number[], fits: Partial<CirclePost> = {}, title = ''): Stored<CirclePost>[] =>
  circlePosts
    .where(fits)
    .filter((post) => quanIds.includes(post.quanId) && post.title.includes(title.trim()))
    .toReversed()

type Addresses = { origin: string; withAddresses: (text: string) => string }

/** Who has written something in the circles, as they are called there today. */
export function circleAuthor(userId: number, call: Addresses) {
  const person = people.get(userId)
  const { name, avatar, skill } = circleProfiles.get(userId) ?? {}
  return {
    creName: name || person?.name || '',
    // Profiles hold public addresses, people a path below the admin server's.
    creAvatar: call.withAddresses(avatar ?? '') || (person?.avatar ? `${call.origin}/admin${person.avatar}` : ''),
    creSkill: skill || person?.responseName || '',
  }
}

/** A post as requests answer it, with its category and its author. */
export const circlePostRecord = (post: Stored<CirclePost>, call: Addresses) => ({
  ...post,
  imgUrl: call.withAddresses(post.imgUrl),
  content: call.withAddresses(post.content),
  className: circlePostClasses.get(post.classN)?.name ?? '',
  ...circleAuthor(post.creId, call),
})

seedOnce('circles', () => {
  const [chen, zhou, fang, he, shen] = [1, 2, 24, 51, 52] as const
  const classNames = [
    ['求助与合作', '人才推荐', '资源转让'],
    ['行业活动', '参观交流', '运动'],
    ['市场动态', '政策解读'],
    ['活动照片', '产品图集'],
  ]
  const classIds = classNames.map((names, flag) => {
    const [first] = names.map((name) => circlePostClasses.add({ flag: flag as PostFlag, name }).id)
    return first!
  })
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
    flag: PostFlag,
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
    newAddr: '苏州工业园区星湖街 328 号',
    imgUrl: '/admin/static/moments/warehouse.svg',
  })
  post(trade, 2, zhou, '布草价格本月小幅回落', '棉纱价格连续三周下行，酒店布草报价随之下调约 2%。', {
    creTime: `${dayFromNow(-3)} 09:15:52`,
    addr: '江苏省南通市',
    content: '<p>建议年度合同约定按季度调价。</p><p><img src="/admin/static/moments/warehouse.svg" alt="图像"></p>',
  })
  const photos = post(trade, 3, chen, '春季酒店用品展', '', {
    creTime: `${dayFromNow(-2)} 18:06:40`,
    imgUrl: ['moments/booth', 'circles/harbour', 'moments/warehouse', 'moments/cake']
      .map((file) => `/admin/static/${file}.svg`)
      .join(),
  })
  circleComments.comment(photos, fang, '第一张拍得真好，发我一份原图吧。', `${dayFromNow(-2)} 19:12:03`)
  post(design, 0, shen, '找一位会做包装打样的朋友', '礼盒结构已定，需要三天内出样。', {
    creTime: `${dayFromNow(-1)} 17:30:21`,
    endTime: dayFromNow(14),
  })
})
