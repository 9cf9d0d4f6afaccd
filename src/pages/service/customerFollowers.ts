import type { ChosenPerson, Id } from './people'
import { ask } from './request'

declare module './endpoints' {
  interface Endpoints {
    /** `Level` holds the ids of colleagues, joined by ",". */
    addFollowUser: { sent: { Level: Id; customerId: Id }; result: object }
    delFollowUser: { sent: { Level: Id; customerId: Id }; result: object }
  }
}

/** The colleagues who look after a customer. */
export const followersOf = async (customerId: Id): Promise<ChosenPerson[]> =>
  ((await ask('selectCustomerDetialForId', { customerId }))?.customerUserList ?? []).map((follower) => {
    return { id: follower.followId, name: follower.userName, avatar: follower.avatar }
  })

export const addFollowers = (customerId: Id, ids: Id) => ask('addFollowUser', { Level: ids, customerId })
export const removeFollower = (customerId: Id, id: Id) => ask('delFollowUser', { Level: id, customerId })
