import { currentUser } from '@/pages/service/currentUser'
import { type ChosenPerson, sameId } from '@/pages/service/people'
import { investmentIn } from '@/pages/service/projects'
import { listIn, namesIn, written } from '@/pages/service/texts'
import type { Id, PlanNode, ProjectRecord } from '../types'

export type Fact = readonly [label: string, value: string | undefined]

/** From one day to another; nothing where a project has neither. */
export function span(begin: string | undefined, end: string | undefined): string {
  const days = [written(begin), written(end)]
  return days.some(Boolean) ? days.join(' -- ') : ''
}

export const investment = (project: Partial<ProjectRecord>): string => {
  const money = investmentIn(project)
  return money && `${money}万元`
}

export const percent = (value: Id | undefined): string => (written(value) ? `${written(value)}%` : '')

/** What a company keeps of a node besides the usual facts. */
export const ownFacts = ({ valueV }: Pick<PlanNode, 'valueV'>): Fact[] =>
  (listIn<{ name: string; cont: string } | null>(valueV) ?? []).flatMap((fact) =>
    fact ? [[written(fact.name), written(fact.cont)]] : [],
  )

/** A node's facts as those see them who work on it or decide on it; each of the pages has some names of its own. */
export const nodeFacts = (
  node: PlanNode,
  { responsible = '负责人', progress }: { responsible?: string; progress?: string },
): Fact[] => [
  ['节点名称', node.name],
  ['项目名称', node.projectName],
  ['责任部门', namesIn(node.depatList)],
  [responsible, namesIn(node.responseList)],
  ['起止时间', span(node.beginTime, node.endTime)],
  ...(progress ? [[progress, written(node.processValue)] as const] : []),
  ['完成标准', node.levelCreate],
  ['项目概况', node.general],
  ...ownFacts(node),
]

/** Whether a node is at the point where its closing can be asked for. */
export const mayClose = ({ code }: Pick<PlanNode, 'code'>): boolean => Number(code) === 1

/**
 * Whether the user may report on a node: whom the server gives the work, unless the node names others. Not every server
 * tells their ids.
 */
export function isResponsible({ responseList }: Pick<PlanNode, 'responseList'>): boolean {
  const { user_id, user_name } = currentUser()
  const named = (listIn<Partial<ChosenPerson> | null>(responseList) ?? []).filter(
    (person) => written(person?.id) || written(person?.name),
  )
  return (
    !named.length ||
    named.some((person) => (written(person?.id) ? sameId(person!.id!, user_id) : person?.name === user_name))
  )
}
