/*
 * Handles targets that one person sets for another, the plans written under them, and the lists in
 * which they are found. Saving and changing go through the same reader of the form, which refuses
 * incomplete input before anything is stored, and a newly responsible person is told by a push.
 * The lists filter the stored targets, put the newest first, cut out a page and then rename the
 * fields for the pages. When somebody leaves, the targets still open pass to the successor.
 */
import {
  type Call,
  endpoint,
  gone,
  menuEntry,
  ok,
  onLeaving,
  pageOf,
  people,
  type Person,
  personOf,
  push,
  refuse,
  seesWorkOf,
  type Stored,
  transaction,
} from '../core/index.ts'
import { stamp } from '../core/times.ts'
import { plans, type Target, targets } from './targets/store.ts'
import './targets/seeds.ts'

menuEntry('targets', { name: '目标', icon: 'target', requestAddr: '/pages/application/target/target_home' })

/**
 * Someone no longer on record gets an empty name, so old targets can still be shown.
 */
const nameOf = (userId: number) => people.get(userId)?.name ?? ''
const avatarOf = (userId: number) => people.get(userId)?.avatar ?? ''
const targetOf = (id: number | string) => targets.get(id) ?? gone('该目标已删除')

type FormField =
  'targetName' | 'targetContent' | 'targetType' | 'targetUserId' | 'targetState' | 'imgUrl' | 'creTime' | 'seeUserId'

/**
 * The position is the target's type: periods[1] takes "2031年第二季度" but not "2031-05".
 */
const periods = [/^\d{4}-\d{2}$/, /^\d{4}年第[一二三四]季度$/, /^\d{4}$/]

/**
 * The publisher, the progress and the time are left out of the result, so a patch with these
 * fields can't overwrite them.
 */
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
  // A type without a pattern, such as 3, gives undefined here and is refused like a period that
  // doesn't match.
  if (!periods[type]?.test(fields.period)) refuse('目标周期与目标类型不符')
  return fields
}

function tell({ creId, userId, name }: Target): void {
  // Somebody who sets a target for themselves needs no message.
  if (userId !== creId) push(userId, { title: '目标', content: `${nameOf(creId)}给您设定了目标：${name}` })
}

endpoint('targetsave', (call) => {
  const { id: creId } = personOf(call.text('creId'))
  tell(targets.add({ ...fieldsOf(call), creId, progess: 0, time: stamp() }))
  return ok()
})

endpoint('updateTarget', (call) => {
  const before = targetOf(call.text('id'))
  // The request's creId is whoever makes the change, not necessarily the publisher.
  const editor = personOf(call.text('creId'))
  // Who published it stays as it is, whoever changes it.
  const concerned = [before.creId, before.userId].includes(editor.id)
  const owner = people.get(before.userId)
  // Besides the publisher and the responsible person, those who may follow the latter's work can
  // change a target; a copy gives no such right. If the responsible person is no longer on record,
  // that third way is closed. The check stands before the flag is read, so it covers deletion too.
  if (!concerned && !(owner && seesWorkOf(editor, owner))) refuse('您不能修改该目标')
  if (call.number('flag') === 1) {
    // Plans refer to their target by id, so they are removed with it and none is left pointing at
    // nothing.
    transaction(() => {
      targets.remove(before.id)
      plans.removeWhere({ target: before.id })
    })
    return ok()
  }
  const target = targets.patch(before.id, fieldsOf(call))
  // Only a change of the responsible person is announced, and the message names the publisher,
  // whoever made the edit.
  if (target.userId !== before.userId) tell(target)
  return ok()
})

endpoint('tragetSucess', (call) => {
  // Flag 1 marks the target as done; another value opens it again.
  targets.patch(targetOf(call.text('id')).id, { progess: call.number('flag') === 1 ? 1 : 0 })
  return ok()
})

onLeaving((person, successor) => {
  if (!successor) return
  // Finished targets stay with the person who leaves. If the successor is the publisher, tell
  // stays silent.
  for (const { id } of targets.where({ userId: person.id, progess: 0 })) {
    tell(targets.patch(id, { userId: successor.id }))
  }
})

const planFields = (call: Call<'title' | 'content' | 'imgUrl' | 'flag'>) => ({
  title: call.text('title'),
  content: call.text('content'),
  imgUrl: call.text('imgUrl'),
  flag: call.number('flag'),
})

/** A target for somebody of the company in which it was set. */
const targetFor = (id: number | string, { comId }: Person): Stored<Target> => {
  const target = targetOf(id)
  // A target holds no company of its own, so the publisher's counts. One from another company is
  // answered with the same words as a deleted one.
  return people.get(target.creId)?.comId === comId ? target : gone('该目标已删除')
}

endpoint('saveTragetContent', (call) => {
  const author = personOf(call.text('userId'))
  const { id: target } = targetFor(call.text('tragetId'), author)
  plans.add({ ...planFields(call), target, userId: author.id })
  return ok()
})

endpoint('updateTragetContent', (call) => {
  const plan = plans.get(call.text('tragetContentId')) ?? gone('该计划已删除')
  // Called for its refusal: the plan leads to its target, and that to the company.
  targetFor(plan.target, personOf(call.text('userId')))
  // Code 1 deletes. Otherwise the form's fields are replaced, while the plan's author and target
  // stay.
  if (call.number('code') === 1) plans.remove(plan.id)
  else plans.patch(plan.id, planFields(call))
  return ok()
})

/**
 * The pages know the period as creTime and the priority as state. The time loses its seconds:
 * "2026-05-01 09:10:00" becomes "2026-05-01 09:10".
 */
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
      seeUser: target.copies.map((userId) => ({ userId, userName: nameOf(userId), avatar: avatarOf(userId) })),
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
  // Here page is the bare number of pages, while joinedList nests it as page.pages.
  return ok({ taretList: rows.map(recordOf), page: pages })
})

/**
 * Shared by three lists whose rows carry longer field names than recordOf gives. Paging comes
 * first, so only the rows of one page are converted.
 */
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
  // When the responsible person is no longer on record, only the publisher still sees the target.
  return newestFirst((target) => {
    const owner = people.get(target.userId)
    return target.type === type && (target.creId === reader.id || Boolean(owner && seesWorkOf(reader, owner)))
  })
}

// It names nobody: everybody reads the same periods, and in each the targets that they may see.
endpoint('targetTimeList', (call) => {
  // Many targets share a period, and the set leaves each period once.
  const times = new Set(targets.where({ type: call.number('flag') }).map(({ period }) => period))
  return ok({ taretList: orderPeriods([...times]).map((creTime) => ({ creTime })) })
})

/** The latest first; "一二三四" don't stand in that order in the character table. */
function orderPeriods(times: string[]): string[] {
  // Each numeral is replaced by its position, so "2026年第三季度" compares as "2026年第2季度" and the first
  // quarter as 0. Months and years hold no such numeral and are compared as they are.
  const place = (period: string) => period.replace(/[一二三四]/, (quarter) => String('一二三四'.indexOf(quarter)))
  return times.toSorted((one, other) => place(other).localeCompare(place(one)))
}

endpoint('targetForMeGet', (call) => {
  // The request's name holds the period, and codinUserId holds the search text. An empty text
  // matches every target of the period.
  const [period, search] = [call.text('name'), call.text('codinUserId').trim()]
  const found = visibleTo(call.text('userId'), call.number('flag')).filter(
    (target) => target.period === period && [target.name, nameOf(target.userId)].some((text) => text.includes(search)),
  )
  return joinedList(found, call.number('pageCurrent'))
})
