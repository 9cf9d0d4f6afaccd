export { ask, Call, endpoint, gone, HttpStatus, officialEndpoint, ok, pageOf, refuse, Refused } from './calls.ts'
export {
  colleaguesOf,
  companies,
  type Company,
  departments,
  type Department,
  leaderOf,
  letGo,
  onLeaving,
  ownRecord,
  people,
  type Person,
  personEntry,
  personOf,
  seedOnce,
  seesWorkOf,
} from './company.ts'
export { transaction } from './database.ts'
export { hasRight, menuEntry, unreadCounter } from './menu.ts'
export { menuId } from './menuPlan.ts'
export { push } from './push.ts'
export { reactions } from './reactions.ts'
export { records, type Stored } from './records.ts'
