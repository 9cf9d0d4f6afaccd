import type { ChosenPerson } from '@/pages/service/people'
import { written } from '@/pages/service/texts'
import type { ProjectFields, ProjectRecord } from '../types'

const parts = (text: string | undefined) => (text ?? '').split(/[,，、]/).filter(Boolean)

/** Who manages a project, as its form chooses them. */
export function managersOf({ userName, userNameList }: ProjectRecord): ChosenPerson[] {
  const names = parts(userNameList)
  return parts(userName).map((id, index) => ({ id, name: names[index] ?? id }))
}

/** A stored project as its form sends it. */
export const fieldsOf = (project: ProjectRecord): ProjectFields => ({
  name: written(project.name),
  money: written(project.money),
  mainUser: written(project.userName),
  beginTime: written(project.beginTime),
  endTime: written(project.endTime),
  content: written(project.content),
  url: written(project.url),
})

/** The whole days from one date to another, which may lie before it; empty where one is missing. */
export function daysBetween(begin: string, end: string): number | '' {
  const days = (Date.parse(end) - Date.parse(begin)) / 86_400_000
  return Number.isInteger(days) ? days : ''
}
