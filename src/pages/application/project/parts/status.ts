import type { ProjectApprovalItem } from '../types'

const kinds: Record<string, string> = { 8: '项目', 0: '里程碑', 1: '节点' }
export const kindOf = ({ state }: ProjectApprovalItem): string => kinds[state] ?? ''

interface Status {
  text: string
  colour?: string
}
const projectStatus: Record<string, Status> = {
  0: { text: '草稿' },
  1: { text: '通过', colour: '#64b370' },
  2: { text: '审批中', colour: '#ffa43c' },
  3: { text: '进行中', colour: '#3665d7' },
  4: { text: '已完成', colour: '#55aa7f' },
  5: { text: '未通过', colour: '#c20000' },
}

/** How an item stands. Of a project that the user has decided on, the server adds how. */
export function statusOf(item: ProjectApprovalItem, decided: boolean): Status[] {
  const worded = item.codeName ? [{ text: item.codeName, colour: item.codecolor }] : []
  if (Number(item.state) !== 8) return worded
  const status = projectStatus[String(item.code)]
  return [...(status ? [status] : []), ...(decided ? worded : [])]
}
