import { records, refuse, seedOnce } from '../core/index.ts'

/** Whom somebody knows outside the company: people of others, and service providers. */
export const friends = records<{ owner: number; friend: number }>('outsideFriends')

export const isFriend = (owner: number, friend: number): boolean => friends.find({ owner, friend }) !== undefined

export function befriend(owner: number, friend: number): void {
  if (isFriend(owner, friend)) refuse('已经是好友')
  friends.add({ owner, friend })
}

seedOnce('outsideFriends', () => {
  for (const friend of [52, 53]) befriend(3, friend)
})
