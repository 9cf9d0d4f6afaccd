/** What reviewers may give, whatever the company's own scale. */
export const reviewGrades = [
  { text: 'A:绩效120%', value: 'A' },
  { text: 'B:绩效110%', value: 'B' },
  { text: 'C:绩效100%', value: 'C' },
  { text: 'D:绩效70%', value: 'D' },
  { text: 'E:绩效30%', value: 'E' },
]

const bands = [
  [70, 'G'],
  [75, 'F'],
  [80, 'E'],
  [85, 'D'],
  [90, 'C'],
  [95, 'B'],
] as const

/** The letter for an own grade: records hold a letter, or points of a hundred. */
export function gradeOf(source: string | number | null | undefined): string {
  const text = String(source ?? '').trim()
  if (!text || Number.isNaN(Number(text))) return text
  return bands.find(([upTo]) => Number(text) <= upTo)?.[1] ?? 'A'
}
