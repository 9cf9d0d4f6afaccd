import type { CountedTask } from '../types'

/** The tasks of a month in one text, numbered where there are several. */
export function taskText(tasks: readonly CountedTask[]): string {
  if (!tasks.length) return '暂无相关月考核任务'
  if (tasks.length === 1) return tasks[0]!.content
  return tasks.map(({ content }, index) => `任务${index + 1}：${content}`).join('\n')
}
