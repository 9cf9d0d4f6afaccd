/*
 * Serves the positions of a company and the two lists of items that each can hold. Reading asks
 * for no right, while every change first passes the check of the acting user's right, which also
 * yields the company to work in. Names, order and the tree itself are left to the register of
 * posts; here requests are turned into its fields and back.
 */
import type { ItemKind, PositionItem } from '../../src/pages/application/post/types.ts'
import { type Call, endpoint, gone, hasRight, menuEntry, ok, personOf, refuse, type Stored } from '../core/index.ts'
import {
  addPost,
  changePost,
  findPosts,
  nameOfPost,
  noItems,
  type Post,
  posts,
  postsWithHeadings,
  removePost,
} from '../registers/posts.ts'

/**
 * The menu entry and the check before changes share this code, so that they speak of the same
 * right.
 */
const managePositions = 'CDBH00025001'

menuEntry('posts', {
  name: '岗位管理',
  icon: 'id-card',
  requestAddr: 'pages/application/post/post_home',
  rights: { [managePositions]: ['admin'] },
})

/** The company of the acting user, who must have the right. */
function managedCompany(call: Call<'userId'>): number {
  const actor = personOf(call.text('userId'))
  if (!hasRight(actor, managePositions)) refuse('您没有岗位管理权限')
  return actor.comId
}

function postOf(call: Call<'responsibileId' | 'userId'>): Stored<Post> {
  const comid = managedCompany(call)
  const post = posts.get(call.text('responsibileId'))
  // The right is checked before this, and a missing position is answered like one of another
  // company.
  if (post?.comid !== comid) gone('该岗位不存在')
  return post
}

endpoint('resposibileList', (call) => {
  const [comid, condition] = [call.number('comid'), call.text('condition')]
  // A search gives the matches; without a condition the whole list comes with its headings.
  return ok({ responsibleList: condition ? findPosts(comid, condition) : postsWithHeadings(comid) })
})

endpoint('resposibileContentList', (call) => {
  const post = posts.get(call.text('responsibileId'))
  if (!post) return ok({ resList: [] })
  const { responseName, asresponsibileNum: responsibileNum, pid, responseDescribe, postDescribe } = post
  // Items of flag 0 come first and numbers restart for flag 1: one item and then two are numbered
  // 1, 1, 2.
  const items = ([0, 1] as const).flatMap((flag) =>
    (post.items ?? noItems)[flag].map((content, index): PositionItem => ({ flag, num: index + 1, content })),
  )
  const pName = nameOfPost(pid)
  return ok({ resList: [{ responseName, responsibileNum, pid, pName, responseDescribe, postDescribe, items }] })
})

const written = (call: Call<'responseName' | 'responsibileNum' | 'pid' | 'responseDescribe' | 'postDescribe'>) => ({
  responseName: call.text('responseName').trim(),
  asresponsibileNum: call.text('responsibileNum'),
  pid: call.number('pid'),
  responseDescribe: call.text('responseDescribe'),
  postDescribe: call.text('postDescribe'),
})

endpoint('saveRespon', (call) => {
  addPost({ comid: managedCompany(call), ...written(call) })
  return ok()
})

endpoint('updaterespose', (call) => {
  const { id } = postOf(call)
  // Removal reads only the id and the user; any other flag is an edit, which writes all the fields
  // of written.
  if (call.text('flag') === '1') removePost(id)
  else changePost(id, written(call))
  return ok()
})

endpoint('postsaveContent', (call) => {
  const { id, items = noItems } = postOf(call)
  // Replaces the list that flag names and carries the other over; noItems stands in for a position
  // that has no lists yet.
  posts.patch(id, { items: { ...items, [call.number('flag') as ItemKind]: call.list('content', '-') } })
  return ok()
})
