import { written } from '@/pages/service/texts'
import { priorities } from '../types'

/** Kinds by their codes. */
export const taskKinds = ['普通任务', '月考核任务'] as const

/** Servers send codes as numbers or texts; an unknown priority is a high one. */
export const priorityText = (code: number | string) => priorities[Number(code)] ?? '高'
export const kindText = (code: number | string) => taskKinds[Number(code) === 1 ? 1 : 0]

/** The fields in which the task form keeps a kind. */
export function kindFields(task: (typeof taskKinds)[number]) {
  const tasktype = taskKinds.indexOf(task)
  return { task, tasktype, showmonth: tasktype === 1 }
}

export const deadline = (endTime: string | null | undefined) => written(endTime) || '暂无'
