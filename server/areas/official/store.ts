import { reactions, records } from '../../core/index.ts'
import type { Draft } from './articles.ts'

export interface Account {
  nickname: string
  /** Its picture: a sign of the Lucide set. */
  icon: string
  introduce: string
  menu: { name: string; entries: MenuItem[] }[]
}
/** What a menu entry does: opens a web page, or has the account send a text or its newest article. */
export type MenuItem = { name: string } & ({ link: string } | { text: string } | { newest: true })

export interface Article extends Pick<Draft, 'icon' | 'title' | 'introduce' | 'reads' | 'closed'> {
  accountId: number
  /** HTML */
  content: string
  publishTime: string
  /** Likes of readers outside this server. */
  likesElsewhere: number
}

export interface Topic {
  articleId: number
  title: string
  endTime: string
  options: string[]
}

export const accounts = records<Account>('officialAccounts')
export const articles = records<Article>('officialArticles')
export const topics = records<Topic>('officialVotes')
/** One vote of each user in a topic; `option` counts from 0. */
export const ballots = records<{ topicId: number; userId: number; option: number }>('officialBallots')
export const followers = records<{ accountId: number; userId: number }>('officialFollowers')

export const articleReactions = reactions('officialArticles')
export const commentReactions = reactions('officialComments')

/** The account's id in the messaging engine. */
export const engineId = (accountId: number) => `official-${accountId}`

export const newestFirst = (found: ReturnType<typeof articles.where>) =>
  found.toSorted((one, other) => other.publishTime.localeCompare(one.publishTime))

/** Makes HTML of an author's lines. Lines that are HTML already stay as they are. */
export function toHtml(text: string): string {
  const lines = text.trim().split('\n').filter(Boolean)
  return lines
    .map((line) => {
      if (line.startsWith('<')) return line
      if (line.startsWith('## ')) return `<h3>${line.slice(3)}</h3>`
      return line.startsWith('- ') ? `<ul><li>${line.slice(2)}</li></ul>` : `<p>${line}</p>`
    })
    .join('')
    .replaceAll('</ul><ul>', '')
}
