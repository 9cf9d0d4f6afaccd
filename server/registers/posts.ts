import { colleaguesOf, people, records, seedOnce, type Stored, transaction } from '../core/index.ts'
import { stamp } from '../core/times.ts'
import { inOrder } from './classes.ts'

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
  creTime: string
}

export const posts = records<Post>('posts')

export const addPost = (values: Pick<Post, 'comid' | 'responseName'> & Partial<Post>): Stored<Post> =>
  posts.add({ pid: 0, asresponsibileNum: '', responseDescribe: '', postDescribe: '', creTime: stamp(), ...values })

/** The posts whose name holds the searched text, in their order, as requests answer them. */
export const findPosts = (comid: number, condition = '') =>
  posts
    .where((post) => post.comid === comid && post.responseName.includes(condition.trim()))
    .toSorted((one, other) => inOrder(one.asresponsibileNum, other.asresponsibileNum))
    // `flag` 1 is a post; 0 would be a heading between them.
    .map((post) => ({ ...post, pName: posts.get(post.pid)?.responseName ?? '', flag: 1, deleted: 0 }))

/** Changes a post. Whoever holds it goes with its name. */
export function changePost(id: number, change: Partial<Post>): void {
  transaction(() => {
    const { comid, responseName } = posts.get(id)!
    const after = posts.patch(id, change).responseName
    if (after === responseName) return
    for (const person of colleaguesOf(comid))
      if (person.responseName === responseName) people.patch(person.id, { responseName: after })
  })
}

seedOnce('posts', () => {
  for (const comid of [100001, 100002]) {
    const names = new Set(colleaguesOf(comid).map((person) => person.responseName))
    ;[...names].forEach((responseName, index) => addPost({ comid, responseName, asresponsibileNum: String(index + 1) }))
  }
})
