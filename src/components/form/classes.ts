import type { Id } from '@/pages/service/people'

/** A class of suppliers, commodities or the like, with those below it where they are known. */
export interface ClassNode {
  id: Id
  name: string
  below?: readonly ClassNode[]
}
