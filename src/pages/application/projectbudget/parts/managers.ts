import type { ChosenPerson } from '@/pages/service/people'
import { written } from '@/pages/service/texts'
import type { BudgetProject } from '../types'

/** Who manages a budget project, as its record keeps them: names and ids, each joined by ",". */
type Managers = Pick<BudgetProject, 'projectManage' | 'projectManageId'>

const parts = (text: string | undefined) => written(text).split(',').filter(Boolean)

export const shownManagers = ({ projectManage }: Managers): string => parts(projectManage).join('、')

export function managersOf({ projectManage, projectManageId }: Managers): ChosenPerson[] {
  const names = parts(projectManage)
  return parts(projectManageId).map((id, index) => ({ id, name: names[index] ?? id }))
}

export const joinManagers = (people: readonly ChosenPerson[]): Managers => ({
  projectManage: people.map(({ name }) => name.replaceAll(',', '，')).join(),
  projectManageId: people.map(({ id }) => id).join(),
})
