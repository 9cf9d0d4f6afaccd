import { departments, gone, onLeaving, people, records, type Stored } from '../../core/index.ts'
import { managersOf, onProjectRemoved, projectOf, projects } from '../../registers/projects.ts'
import { closing, forgetDecisions, itself, outcomeOf } from './decisions.ts'

/** A node of a project's plan: a milestone (`flag` 0), or one of its stages (1). */
export interface PlanNode {
  projectId: number
  /** What it hangs under: the project, or a milestone. */
  parent: number
  flag: 0 | 1
  name: string
  num: string
  money: string
  progess: string
  describe: string
  remark: string
  beginTime: string
  endTime: string
  /** Picture addresses, joined by ",". */
  url: string
  /** No page fills in the rest. */
  levelCreate: string
  copies: number[]
  facts: { name: string; cont: string }[]
  documents: { fileUrl: string; fileName: string }[]
}

export interface NodeReport {
  nodeId: number
  userId: number
  content: string
  imgUrl: string
  /** Documents, as JSON text. */
  url: string
  creTime: string
}

interface ImageReport {
  projectCreateId: number
  milestoneId: number
  subuserName: string
  subCreTime: string
  descrie: string
  url: string
}

export const nodes = records<PlanNode>('planNodes', 'projects')
export const reports = records<NodeReport>('planReports')
export const imageReports = records<ImageReport>('planImageReports')

export const nodeOf = (id: number | string): Stored<PlanNode> => nodes.get(id) ?? gone('该节点已删除')
export const milestonesOf = (projectId: number) => nodes.where({ parent: projectId })

/** The managers of a project are responsible for all nodes of its plan. */
export const responsibleFor = ({ projectId }: PlanNode) => managersOf(projectOf(projectId))
export const isResponsible = (node: PlanNode, userId: number) =>
  responsibleFor(node).some(({ id }) => Number(id) === userId)

/** How a node stands, in words and colour; 1 while its closing can be asked for. */
export function stateOf(node: Stored<PlanNode>): { code: number; codeName: string; codecolor: string } {
  const begun = outcomeOf(node.id, itself)
  if (begun === 'pending') return { code: 0, codeName: '审批中', codecolor: '#f0834d' }
  if (begun === 'rejected') return { code: 4, codeName: '未通过', codecolor: '#c20000' }
  const closed = outcomeOf(node.id, closing)
  if (closed === 'agreed') return { code: 3, codeName: '已完成', codecolor: '#55aa7f' }
  if (closed === 'pending') return { code: 2, codeName: '销项审批中', codecolor: '#f0834d' }
  if (closed === 'rejected') return { code: 1, codeName: '销项未通过', codecolor: '#c20000' }
  return { code: 1, codeName: completionOf(node) === 100 ? '待销项' : '进行中', codecolor: '#3665d7' }
}

/** In percent: what the form says, until the closing is agreed to. */
export const completionOf = (node: Stored<PlanNode>): number =>
  outcomeOf(node.id, closing) === 'agreed' ? 100 : Math.min(100, Math.max(0, Number(node.progess) || 0))

export function removeNode(id: number): void {
  nodes.where({ parent: id }).forEach((stage) => removeNode(stage.id))
  reports.removeWhere({ nodeId: id })
  imageReports.removeWhere({ milestoneId: id })
  forgetDecisions(id)
  nodes.remove(id)
}

onProjectRemoved((id) => {
  milestonesOf(id).forEach((milestone) => removeNode(milestone.id))
  forgetDecisions(id)
})

// Only its managers report on a plan: a successor takes over what isn't finished.
onLeaving(({ id: leaving }, successor) => {
  if (!successor) return
  for (const project of projects.where((one) => managersOf(one).some(({ id }) => Number(id) === leaving))) {
    const plan = nodes.where({ projectId: project.id })
    if (plan.length && plan.every((node) => stateOf(node).code === 3)) continue
    const others = managersOf(project).filter(({ id }) => ![leaving, successor.id].includes(Number(id)))
    const managers = [...others, { id: successor.id, name: successor.name }]
    projects.patch(project.id, { projectManager: JSON.stringify(managers) })
  }
})

export const nameOf = (userId: number) => people.get(userId)?.name ?? ''
export const departmentOf = (userId: number) => departments.get(people.get(userId)?.deptId)?.simplename ?? ''
