import { currentUser } from '@/pages/service/currentUser'
import { type Id, isMyself, sameId } from '@/pages/service/people'

interface Signed {
  userId?: Id | undefined
  name: string
  avatar: string
}

/**
 * Whether the user wrote the report. Some servers name its author only in the list that it was opened from, or nowhere:
 * then name and picture tell.
 */
export function isOwn({ userId, name, avatar }: Signed, row?: { userId?: Id | undefined }): boolean {
  const author = userId ?? row?.userId
  return author ? sameId(author, currentUser().user_id) : isMyself(name, avatar)
}
