import { currentUser } from '@/pages/service/currentUser'
import { type Id, sameId } from '@/pages/service/people'
import { written } from '@/pages/service/texts'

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
  const user = currentUser()
  const author = userId ?? row?.userId
  if (author) return sameId(author, user.user_id)
  return name === user.user_name && written(avatar) === written(user.useravatar)
}
