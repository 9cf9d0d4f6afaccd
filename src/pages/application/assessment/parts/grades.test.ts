/*
 * Checks the edges of the grade bands, where 70 is still G but 70.5 already F, and empty input.
 */
import { expect, it } from 'vitest'
import { gradeOf } from './grades'

it('reads a letter as it is, and points by their band', () => {
  const grades = { C: 'C', '': '', 70: 'G', 70.5: 'F', 75: 'F', 80: 'E', 85: 'D', 90: 'C', 95: 'B', 95.5: 'A' }
  for (const [source, grade] of Object.entries(grades)) expect(gradeOf(source), source).toBe(grade)
  expect(gradeOf(undefined)).toBe('')
})
