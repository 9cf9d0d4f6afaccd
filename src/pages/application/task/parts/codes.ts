import { priorities } from '../types'

/** Kinds by their codes. */
export const taskKinds = ['普通任务', '月考核任务'] as const

/** Servers send codes as numbers or texts; an unknown priority is a high one. */
export const priorityText = (code: number | string) => priorities[Number(code)] ?? '高'
export const kindText = (code: number | string) => taskKinds[Number(code) === 1 ? 1 : 0]

/** A stored deadline; older tasks hold the prompt where there was none. */
export const deadline = (endTime: string | null | undefined) => (!endTime || endTime === '选填' ? '暂无' : endTime)
