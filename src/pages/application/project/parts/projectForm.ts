import type { ChosenPerson } from '@/pages/service/people'
import { namesIn, written } from '@/pages/service/texts'
import type { ProjectRecord } from '../types'

const parts = (text: string | undefined) =>
  written(text)
    .split(/[,，、]/)
    .filter(written)

/** Who manages a project. The name that customer relations keeps instead stays until somebody is chosen. */
export function managersOf({ userName, userNameList, projectManager }: ProjectRecord): ChosenPerson[] {
  const names = parts(userNameList)
  const managers = parts(userName).map((id, index) => ({ id, name: names[index] ?? id }))
  const typed = managers.length ? '' : namesIn(projectManager)
  return typed ? [{ id: '', name: typed }] : managers
}

/** The whole days from one date to another, which may lie before it; empty where one is missing. */
export function daysBetween(begin: string, end: string): number | '' {
  const days = (Date.parse(end) - Date.parse(begin)) / 86_400_000
  return Number.isInteger(days) ? days : ''
}
