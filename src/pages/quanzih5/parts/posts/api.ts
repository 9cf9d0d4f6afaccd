import type { Id } from '@/pages/service/people'
import { ask, onlyZero, Refusal } from '@/pages/service/request'
import { actingMember, knownMember } from '../../api'
import type { CirclePostFields, PostFlag } from './types'

export const categories = (flag: PostFlag) => ask('selectAllkind', { flag })
export const addCategory = (kindClass: PostFlag, name: string) => ask('allkindClass', { name, kindClass })

export const posts = (flag: PostFlag, quanId: Id, title: string, classN: Id) =>
  ask('selectkindClass', { flag, title, classN, quanId })
export const ownPosts = async (flag: PostFlag, quanId: Id) =>
  (await ask('selectkindClassDetialForUserId', { flag, userId: knownMember().id, quanId })).selectQuanUserDetial

export const publish = (flag: PostFlag, quanId: Id, fields: CirclePostFields) =>
  ask(
    'addallkind',
    { ...fields, name: '', quanId, flag, creId: knownMember().id },
    { method: 'FORM', accept: onlyZero, refused: '发布失败' },
  )

/** A post with what was said to it. */
export async function post(id: Id) {
  const { detial, discussDetial } = await ask('selectkindClassDetial', { id })
  const found = detial?.[0]
  if (!found) throw new Refusal('该内容不存在或已删除', 200, {})
  return { post: found, comments: discussDetial ?? [] }
}

export async function comment(kindClassId: Id, text: string): Promise<void> {
  const { id: creId, name: creName, avatar: creAvatar } = await actingMember()
  await ask('addallkindDiscuss', { name: text, creId, creAvatar, creName, creSkill: '', kindClassId })
}
