import { type ChosenPerson, joinedPeople } from '@/pages/service/people'
import { entriesIn } from '@/pages/service/texts'
import type { BudgetProject } from '../types'

/** Who manages a budget project, as its record keeps them: names and ids, each joined by ",". */
type Managers = Pick<BudgetProject, 'projectManage' | 'projectManageId'>

export const shownManagers = ({ projectManage }: Managers): string => entriesIn(projectManage).join('、')

export const managersOf = ({ projectManage, projectManageId }: Managers): ChosenPerson[] =>
  joinedPeople(projectManageId, projectManage)

export const joinManagers = (people: readonly ChosenPerson[]): Managers => ({
  projectManage: people.map(({ name }) => name.replaceAll(',', '，')).join(),
  projectManageId: people.map(({ id }) => id).join(),
})
