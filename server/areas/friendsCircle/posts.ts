import { reactions, records } from '../../core/index.ts'

export interface FriendPost {
  creId: number
  creTime: string
  content: string
  /** Addresses of the pictures, joined by ",". */
  imgUrl: string
  addr: string
}

export const posts = records<FriendPost>('friendPosts')
export const said = reactions('friendPosts')
