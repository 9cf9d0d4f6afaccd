import {
  type Call,
  endpoint,
  menuEntry,
  ok,
  pageOf,
  people,
  personOf,
  push,
  records,
  refuse,
  seedOnce,
  seesWorkOf,
  type Stored,
  transaction,
} from '../core/index.ts'
import { dayFromNow, monthFromNow, stamp } from '../core/times.ts'

menuEntry('targets', { name: '目标', icon: 'target', requestAddr: '/pages/application/target/target_home' })

interface Target {
  /** Who published it, who is responsible for it and who only gets a copy. */
  creId: number
  userId: number
  copies: number[]
  name: string
  content: string
  /** 0 a month's target, 1 a quarter's, 2 a year's. */
  type: number
  /** Such as "2026-05", "2026年第三季度" or "2026". */
  period: string
  /** 0 low to 2 high. */
  priority: number
  /** Public addresses of its pictures, joined by ",". */
  imgUrl: string
  /** 1 when it is done. */
  progess: 0 | 1
  time: string
}

interface Plan {
  target: number
  userId: number
  title: string
  content: string
  imgUrl: string
  flag: number
}

const targets = records<Target>('targets')
const plans = records<Plan>('targetPlans')

const nameOf = (userId: number) => people.get(userId)?.name ?? ''
const avatarOf = (userId: number) => people.get(userId)?.avatar ?? ''
const targetOf = (id: number | string) => targets.get(id) ?? refuse('该目标已删除')

type FormField =
  'targetName' | 'targetContent' | 'targetType' | 'targetUserId' | 'targetState' | 'imgUrl' | 'creTime' | 'seeUserId'

const periods = [/^\d{4}-\d{2}$/, /^\d{4}年第[一二三四]季度$/, /^\d{4}$/]

function fieldsOf(call: Call<FormField>): Omit<Target, 'creId' | 'progess' | 'time'> {
  const type = call.number('targetType')
  const fields = {
    name: call.text('targetName'),
    content: call.text('targetContent'),
    type,
    userId: personOf(call.text('targetUserId')).id,
    copies: call.list('seeUserId').map(Number),
    period: call.text('creTime'),
    priority: call.number('targetState'),
    imgUrl: call.text('imgUrl'),
  }
  if (!fields.name || !fields.content) refuse('请填写目标名称和详情')
  if (!periods[type]?.test(fields.period)) refuse('目标周期与目标类型不符')
  return fields
}

function tell({ creId, userId, name }: Target): void {
  if (userId !== creId) push(userId, { title: '目标', content: `${nameOf(creId)}给您设定了目标：${name}` })
}

endpoint('targetsave', (call) => {
  const { id: creId } = personOf(call.text('creId'))
  tell(targets.add({ ...fieldsOf(call), creId, progess: 0, time: stamp() }))
  return ok()
})

endpoint('updateTarget', (call) => {
  const before = targetOf(call.text('id'))
  const editor = personOf(call.text('creId'))
  // Who published it stays as it is, whoever changes it.
  const concerned = [before.creId, before.userId].includes(editor.id)
  const owner = people.get(before.userId)
  if (!concerned && !(owner && seesWorkOf(editor, owner))) refuse('您不能修改该目标')
  if (call.number('flag') === 1) {
    transaction(() => {
      targets.remove(before.id)
      plans.removeWhere({ target: before.id })
    })
    return ok()
  }
  const target = targets.patch(before.id, fieldsOf(call))
  if (target.userId !== before.userId) tell(target)
  return ok()
})

endpoint('tragetSucess', (call) => {
  targets.patch(targetOf(call.text('id')).id, { progess: call.number('flag') === 1 ? 1 : 0 })
  return ok()
})

const planFields = (call: Call<'title' | 'content' | 'imgUrl' | 'flag'>) => ({
  title: call.text('title'),
  content: call.text('content'),
  imgUrl: call.text('imgUrl'),
  flag: call.number('flag'),
})

endpoint('saveTragetContent', (call) => {
  const { id: target } = targetOf(call.text('tragetId'))
  plans.add({ ...planFields(call), target, userId: personOf(call.text('userId')).id })
  return ok()
})

endpoint('updateTragetContent', (call) => {
  const plan = plans.get(call.text('tragetContentId')) ?? refuse('该计划已删除')
  if (call.number('code') === 1) plans.remove(plan.id)
  else plans.patch(plan.id, planFields(call))
  return ok()
})

const recordOf = ({
  id,
  name,
  content,
  type,
  period,
  priority,
  progess,
  userId,
  creId,
  time,
  imgUrl,
}: Stored<Target>) => ({
  id,
  name,
  content,
  type,
  creTime: period,
  state: priority,
  progess,
  userId,
  userIdName: nameOf(userId),
  userNameU: nameOf(creId),
  userAvatarU: avatarOf(creId),
  currentTime: time.slice(0, 16),
  imgUrl,
})

endpoint('targetListDetial', (call) => {
  const target = targetOf(call.text('targetId'))
  return ok({
    targetListDetail: {
      targeList: [recordOf(target)],
      seeUser: target.copies.length
        ? target.copies.map((userId) => ({ userId, userName: nameOf(userId), avatar: avatarOf(userId) }))
        : ('' as const),
      tragetContentList: plans
        .where({ target: target.id })
        .map(({ userId, ...plan }) => ({ ...plan, name: nameOf(userId), avatar: avatarOf(userId) })),
    },
  })
})

const newestFirst = (match: (target: Stored<Target>) => boolean) => targets.where(match).toReversed()

endpoint('targetList', (call) => {
  const { id } = personOf(call.text('userId'))
  const { rows, pages } = pageOf(
    newestFirst((target) => target.userId === id),
    call.number('pageCurrent'),
  )
  return ok({ taretList: rows.map(recordOf), page: pages })
})

function joinedList(all: Stored<Target>[], pageCurrent: number) {
  const { rows, pages } = pageOf(all, pageCurrent)
  const tragetList = rows.map(recordOf).map(({ id, name, type, state, creTime, userIdName, ...rest }) => ({
    id,
    targetId: id,
    targetName: name,
    targetType: type,
    targetState: state,
    targetCreTime: creTime,
    userName: userIdName,
    progess: rest.progess,
    userNameU: rest.userNameU,
    userAvatarU: rest.userAvatarU,
    currentTime: rest.currentTime,
  }))
  return ok({ taretList: { tragetList, page: { pages } } })
}

endpoint('targetForMeSend', (call) => {
  const { id } = personOf(call.text('userId'))
  const own = newestFirst((target) => target.creId === id)
  return joinedList(own, call.number('pageCurrent'))
})

endpoint('targetSeeList', (call) => {
  const { id } = personOf(call.text('userId'))
  const copied = newestFirst((target) => target.copies.includes(id))
  return joinedList(copied, call.number('pageCurrent'))
})

/** The targets of a kind whose work somebody may follow, or has published. */
function visibleTo(userId: string, type: number): Stored<Target>[] {
  const reader = personOf(userId)
  return newestFirst((target) => {
    const owner = people.get(target.userId)
    return target.type === type && (target.creId === reader.id || Boolean(owner && seesWorkOf(reader, owner)))
  })
}

endpoint('targetTimeList', (call) => {
  const times = new Set(visibleTo(call.text('userId'), call.number('flag')).map(({ period }) => period))
  return ok({ taretList: orderPeriods([...times]).map((creTime) => ({ creTime })) })
})

/** The latest first; "一二三四" don't stand in that order in the character table. */
function orderPeriods(times: string[]): string[] {
  const place = (period: string) => period.replace(/[一二三四]/, (quarter) => String('一二三四'.indexOf(quarter)))
  return times.toSorted((one, other) => place(other).localeCompare(place(one)))
}

endpoint('targetForMeGet', (call) => {
  const [period, search] = [call.text('name'), call.text('codinUserId').trim()]
  const found = visibleTo(call.text('userId'), call.number('flag')).filter(
    (target) => target.period === period && [target.name, nameOf(target.userId)].some((text) => text.includes(search)),
  )
  return joinedList(found, call.number('pageCurrent'))
})

seedOnce('targets', () => {
  const [chen, zhou, lin, ding, fang, gao, hu, jiang] = [1, 2, 3, 23, 24, 25, 26, 27] as const
  const target = (
    values: Pick<Target, 'creId' | 'userId' | 'name' | 'content' | 'type' | 'period'> & Partial<Target>,
  ) => targets.add({ copies: [], priority: 1, imgUrl: '', progess: 0, time: stamp(), ...values }).id
  const quarterOf = (month: string) =>
    `${month.slice(0, 4)}年第${'一二三四'[Math.floor((Number(month.slice(5)) - 1) / 3)]}季度`

  const year = monthFromNow(0).slice(0, 4)
  const lastYear = Number(year) - 1
  target({
    creId: chen,
    userId: zhou,
    copies: [gao, lin],
    name: '全年销售额 1500 万元',
    content: '华东、华南两组各占一半，新客户贡献不低于三成。',
    type: 2,
    period: year,
    priority: 2,
    time: `${lastYear}-12-28 09:30:00`,
  })
  const own = target({
    creId: zhou,
    userId: lin,
    copies: [chen],
    name: '独立完成两场客户培训',
    content: '主题自选，讲完把课件放进共享网盘。',
    type: 2,
    period: year,
    time: `${lastYear}-12-29 14:00:00`,
  })
  plans.add({
    target: own,
    userId: lin,
    title: '第一场：餐具保养',
    content: '对象是酒店客户的仓管，四十分钟，带样品。',
    imgUrl: '',
    flag: 0,
  })
  plans.add({
    target: own,
    userId: zhou,
    title: '试讲',
    content: '正式讲之前先在部门例会上试讲一次。',
    imgUrl: '',
    flag: 0,
  })

  const goals: [userId: number, name: string, content: string][] = [
    [lin, '新增有效客户 5 家', '每家至少完成一次上门拜访，并在客户档案里登记需求和预算。'],
    [gao, '苏州新仓按期交付', '货架安装、验收和资料移交都在月底前完成。'],
    [hu, '酒店客户复购率达到 60%', '回访近半年没有补货的酒店，了解原因，给出补货方案。'],
    [jiang, '华南线索转化 8 单', '展会线索一周内全部回访，两周内报价。'],
  ]
  for (let months = -5; months <= 0; months++) {
    const month = monthFromNow(months)
    for (const [index, [userId, name, content]] of goals.entries())
      target({
        creId: zhou,
        userId,
        copies: index % 2 ? [] : [chen],
        name,
        content,
        type: 0,
        period: month,
        priority: (index + months + 6) % 3,
        progess: months < -1 || (months < 0 && index % 2 === 0) ? 1 : 0,
        time: `${month}-01 09:${10 + index * 7}:00`,
      })
  }
  for (const months of [-6, -3, 0]) {
    const period = quarterOf(monthFromNow(months))
    const shared = {
      creId: chen,
      type: 1,
      period,
      progess: months ? 1 : 0,
      time: `${dayFromNow(months * 30 - 20)} 10:00:00`,
    } as const
    target({
      ...shared,
      userId: zhou,
      copies: [lin],
      name: '部门销售额 360 万元',
      content: '逾期应收不超过三笔。',
      priority: 2,
    })
    target({
      ...shared,
      userId: fang,
      copies: [zhou],
      name: '采购成本下降 3%',
      content: '骨瓷和托盘两类先谈框架协议。',
    })
    target({ ...shared, userId: ding, name: '到货差错率低于 0.5%', content: '每周复盘一次差错单，原因写进周报。' })
  }
})
