import type { ItemKind } from '../../src/pages/application/post/types.ts'
import { colleaguesOf, people, records, refuse, seedOnce, type Stored, transaction } from '../core/index.ts'
import { stamp } from '../core/times.ts'
import { inOrder } from './classes.ts'
import { postSeeds } from './postSeeds.ts'

/** A post of the company. The address book gives posts to people, who carry its name. */
export interface Post {
  comid: number
  /** The post above; 0 for none. */
  pid: number
  responseName: string
  /** Its place in the list, as typed. */
  asresponsibileNum: string
  /** Duties and qualifications, as free texts. */
  responseDescribe: string
  postDescribe: string
  /** The same item by item. */
  items?: Record<ItemKind, string[]>
  creTime: string
}

export const posts = records<Post>('posts')

export const noItems: Record<ItemKind, string[]> = { 0: [], 1: [] }

export const addPost = (values: Pick<Post, 'comid' | 'responseName'> & Partial<Post>): Stored<Post> => {
  nameFree(values.comid, values.responseName)
  return posts.add({
    pid: 0,
    asresponsibileNum: '',
    responseDescribe: '',
    postDescribe: '',
    creTime: stamp(),
    ...values,
  })
}

/** People carry the name of their post, so no two may have the same. */
function nameFree(comid: number, responseName: string, id?: number): void {
  if (!responseName.trim()) refuse('请填写岗位名称')
  if (posts.find((post) => post.comid === comid && post.responseName === responseName && post.id !== id))
    refuse('该岗位名称已存在')
}

export const nameOfPost = (id: number): string => posts.get(id)?.responseName ?? ''

/** The posts whose name holds the searched text, in their order, as requests answer them. */
export const findPosts = (comid: number, condition = '') =>
  posts
    .where((post) => post.comid === comid && post.responseName.includes(condition.trim()))
    .toSorted((one, other) => inOrder(one.asresponsibileNum, other.asresponsibileNum))
    .map((post) => ({ ...post, items: undefined, pName: nameOfPost(post.pid), flag: 1, deleted: 0 }))

type Line = Omit<ReturnType<typeof findPosts>[number], 'id'> & { id: number | string }

/** All posts from the top down. Each group stands below a heading, whose `flag` is 0. */
export function postsWithHeadings(comid: number): Line[] {
  const all = findPosts(comid)
  const known = new Set(all.map(({ id }) => id))
  const lines: Line[] = []
  const above = [0]
  // It grows while it is walked: every post may have others below it.
  for (const pid of above) {
    const group = all.filter((post) => (known.has(post.pid) ? post.pid : 0) === pid)
    if (!group.length) continue
    const responseName = pid ? `${nameOfPost(pid)}的下级岗位` : '公司岗位'
    lines.push({ ...group[0]!, id: `heading${pid}`, responseName, flag: 0 }, ...group)
    above.push(...group.map(({ id }) => id))
  }
  return lines
}

function isBelow(id: number, top: number): boolean {
  const pid = posts.get(id)?.pid ?? 0
  return pid !== 0 && (pid === top || isBelow(pid, top))
}

/** Changes a post. Whoever holds it goes with its name. */
export function changePost(id: number, change: Partial<Post>): void {
  transaction(() => {
    const { comid, responseName } = posts.get(id)!
    if (change.responseName !== undefined) nameFree(comid, change.responseName, id)
    if (change.pid && (change.pid === id || isBelow(change.pid, id))) refuse('上级岗位不能是本岗位或其下级')
    const after = posts.patch(id, change).responseName
    if (after === responseName) return
    for (const person of colleaguesOf(comid))
      if (person.responseName === responseName) people.patch(person.id, { responseName: after })
  })
}

/** Removes a post that has no duties any more. Those below it move up. */
export function removePost(id: number): void {
  const { pid, items = noItems } = posts.get(id)!
  if (items[0].length || items[1].length) refuse('该岗位下面有职责请您先删除')
  transaction(() => {
    for (const post of posts.where({ pid: id })) posts.patch(post.id, { pid })
    posts.remove(id)
  })
}

seedOnce('posts', () => {
  for (const comid of [100001, 100002]) {
    const held = new Set(colleaguesOf(comid).map((person) => person.responseName))
    const ids: Record<string, number> = {}
    for (const [responseName, seed] of Object.entries(postSeeds)) {
      if (!held.delete(responseName)) continue
      const { above = '', duties, asks, items = noItems } = seed
      ids[responseName] = addPost({
        comid,
        responseName,
        pid: ids[above] ?? 0,
        asresponsibileNum: String(Object.keys(ids).length + 1),
        responseDescribe: duties,
        postDescribe: asks,
        items,
      }).id
    }
    for (const responseName of held) addPost({ comid, responseName })
  }
})
