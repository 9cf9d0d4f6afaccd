/*
 * Lists opinions, reads a single one and sends new ones. Each call takes the user and company from
 * `currentUser`, and whether the list may be read is told by `readable` instead of by an error.
 */
import { currentUser } from '@/pages/service/currentUser'
import { pagedEndpoint } from '@/pages/service/pagedEndpoint'
import type { Id } from '@/pages/service/people'
import { ask, Gone, onlyZero, Refusal } from '@/pages/service/request'
import type { Addition } from '@/pages/service/storeOnce'

const ideas = pagedEndpoint('myIdeaList', { page: 'pageNum', pages: 'result.page.pages', rows: 'result.ideaList' })

/** The opinions, for those who may read them. To the others the server refuses them, which is no fault. */
export async function opinions(page: number) {
  const { user_id: userId, com_Id: comid } = currentUser()
  try {
    const answer = await ideas(page, { userId, comid })
    return { ...answer, readable: answer.whole.ret === 0 }
  } catch (error) {
    // Only a refusal marked `answered` becomes an empty page; other errors go on to the caller and
    // don't pass for a missing right.
    if (error instanceof Refusal && error.answered) return { rows: [], pages: 0, readable: false }
    throw error
  }
}

export async function opinion(ideaId: Id) {
  const answer = await ask('myIdeaDetial', { ideaId, userId: currentUser().user_id })
  const [found] = answer?.ideaList ?? []
  if (!found) throw new Gone('该心声不存在')
  return found
}

interface OpinionForm {
  content: string
  /** "true" for an opinion that names its author. */
  signed: 'true' | 'false' | ''
}
export const opinionStore: Addition<OpinionForm> = {
  add({ content, signed }) {
    const { user_id: userId, com_Id: commId } = currentUser()
    const refused = '提交失败，请联系管理员'
    // Anything but "true", the unset "" included, sends an empty `userId`, so an undecided form
    // stays anonymous.
    return ask('ideasave', { content, userId: signed === 'true' ? userId : '', commId }, { accept: onlyZero, refused })
  },
  listed: 'unseen',
}
