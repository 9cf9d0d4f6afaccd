import type { ProjectRecord } from '@/pages/service/projects'
import { listIn, namesIn } from '@/pages/service/texts'

/**
 * What planning keeps in the fields that hold decision makers here: its managers and the investment. Both are only shown,
 * because the plan depends on them.
 */
export const planned = ({ projectManager, money }: ProjectRecord): { managers?: string; money?: string } => ({
  ...(listIn(projectManager) && { managers: namesIn(projectManager) }),
  ...(money && { money: `${money} 万元` }),
})
