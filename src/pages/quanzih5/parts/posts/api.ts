/*
 * Reads and publishes a circle's posts, their categories and their comments. Each store pairs
 * `add`, which sends an entry, with `listed`, which reads the rows where that entry would appear
 * and gives them in the shape `add` takes. Posts and comments go out under the signed-in user's
 * identity; categories carry none.
 */
import type { Id } from '@/pages/service/people'
import { ask, Gone, onlyZero } from '@/pages/service/request'
import type { Addition } from '@/pages/service/storeOnce'
import { actingMember, knownMember } from '../../api'
import type { CirclePostCategory, CirclePostComment, CirclePostFields, CirclePostRecord, PostFlag } from './types'

export const categories = (flag: PostFlag) => ask('selectAllkind', { flag })
export const categoryStore = (flag: PostFlag): Addition<{ name: string }, CirclePostCategory> => ({
  add: ({ name }) => ask('allkindClass', { name, kindClass: flag }),
  listed: { rows: () => categories(flag), shows: ({ name }) => ({ name }) },
})

export const posts = (flag: PostFlag, quanId: Id, title: string, classN: Id) =>
  ask('selectkindClass', { flag, title, classN, quanId })
/**
 * Only the id matters here, so `knownMember` will do, which doesn't ask the server.
 */
export const ownPosts = async (flag: PostFlag, quanId: Id) =>
  (await ask('selectkindClassDetialForUserId', { flag, userId: knownMember().id, quanId })).selectQuanUserDetial

export const postStore = (flag: PostFlag, quanId: Id): Addition<CirclePostFields, CirclePostRecord> => ({
  add: (fields) =>
    ask(
      'addallkind',
      { ...fields, title: fields.title.trim(), name: '', quanId, flag, creId: knownMember().id },
      { method: 'FORM', accept: onlyZero, refused: '发布失败' },
    ),
  listed: { rows: () => ownPosts(flag, quanId), shows: (post) => post },
})

/** A post with what was said to it. */
export async function post(id: Id) {
  const { detial, discussDetial } = await ask('selectkindClassDetial', { id })
  const found = detial?.[0]
  // A missing list and an empty one both end here, whereas missing comments merely become an empty
  // list.
  if (!found) throw new Gone('该内容不存在或已删除')
  return { post: found, comments: discussDetial ?? [] }
}

export const commentStore = (kindClassId: Id): Addition<{ content: string }, CirclePostComment> => ({
  add: async ({ content: name }) => {
    // The name and picture travel with the comment, so the profile is loaded first if the stored
    // one isn't this user's.
    const { id: creId, name: creName, avatar: creAvatar } = await actingMember()
    await ask('addallkindDiscuss', { name, creId, creAvatar, creName, creSkill: '', kindClassId })
  },
  listed: {
    rows: async () => {
      const [{ comments }, { name }] = await Promise.all([post(kindClassId), actingMember()])
      // Comments come back without their author's id, so the name sent as `creName` picks out the
      // user's own.
      return comments.filter(({ creName }) => creName === name)
    },
    shows: ({ content }) => ({ content }),
  },
})
