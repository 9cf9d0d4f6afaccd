import { investmentIn, type ProjectRecord } from '@/pages/service/projects'
import { listIn, namesIn } from '@/pages/service/texts'

/**
 * What planning keeps in the fields that hold decision makers here: its managers and the investment. Both are only shown,
 * because the plan depends on them.
 */
export function planned(project: ProjectRecord): { managers?: string; money?: string } {
  const [managers, money] = [listIn(project.projectManager), investmentIn(project)]
  return {
    ...(managers && { managers: namesIn(managers) }),
    ...(money && { money: `${money} 万元` }),
  }
}
