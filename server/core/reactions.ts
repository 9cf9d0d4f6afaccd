import { gone, refuse } from './calls.ts'
import { people, personOf } from './company.ts'
import { records, type Stored } from './records.ts'
import { stamp } from './times.ts'

interface Comment {
  /** Id of the record that it is about. */
  about: number
  userId: number
  content: string
  /** "yyyy-MM-dd HH:mm:ss" */
  time: string
}

interface Like {
  about: number
  userId: number
  time: string
}

/** Whom a comment or a like is from, as they are called today. */
function signed<T extends { userId: number }>(record: Stored<T>) {
  const { name = '', avatar = '', responseName: post = '' } = people.get(record.userId) ?? {}
  return { ...record, name, avatar, post }
}

/**
 * What people say to an area's records: comments, which their authors alone may take back, and likes. The kind names
 * the records, such as "notices"; comments that can be liked themselves are one more kind.
 */
export function reactions(kind: string) {
  const comments = records<Comment>(`${kind}Comments`)
  const likes = records<Like>(`${kind}Likes`)

  return {
    /** The oldest first, each with its author's `name`, `avatar` and `post`. */
    comments: (about: number | string) => comments.where({ about: Number(about) }).map(signed),
    comment(about: number | string, userId: number | string, content: string, time = stamp()): Stored<Comment> {
      if (!content) refuse('请输入评论内容')
      return comments.add({ about: Number(about), userId: personOf(userId).id, content, time })
    },
    removeComment(id: number | string, userId: number | string): void {
      const comment = comments.get(id)
      if (!comment) gone('评论不存在')
      if (comment.userId !== Number(userId)) refuse('只能删除自己的评论')
      comments.remove(comment.id)
    },

    /** Who likes the record, the first first. */
    likes: (about: number | string) => likes.where({ about: Number(about) }).map(signed),
    likedBy: (about: number | string, userId: number | string) =>
      likes.count({ about: Number(about), userId: Number(userId) }) > 0,
    /** Gives or takes back a like; without `liked` it turns over. */
    like(about: number | string, userId: number | string, liked?: boolean): void {
      const own = { about: Number(about), userId: personOf(userId).id }
      const found = likes.find(own)
      if (found && liked !== true) likes.remove(found.id)
      if (!found && liked !== false) likes.add({ ...own, time: stamp() })
    },

    /** The record is gone, and with it what was said to it. */
    forget(about: number | string): void {
      comments.removeWhere({ about: Number(about) })
      likes.removeWhere({ about: Number(about) })
    },
  }
}
