/*
 * Checks the order of joined copies: people outside the department keep their places, and its
 * ticked members follow in member order.
 */
import { expect, it } from 'vitest'
import { joinedCopies } from './copies'

it('joins the ticked members of a department to those of other departments', () => {
  const members = [{ id: 9 }, { id: 15 }]
  const cases: [before: string[], ticked: string[], joined: string][] = [
    [['7', '9', '12'], ['7', '9', '12', '15'], '7,12,9,15'],
    [['7', '9'], ['7'], '7'],
    [[], [], ''],
  ]
  for (const [before, ticked, joined] of cases) expect(joinedCopies(before, members, new Set(ticked))).toBe(joined)
  // Without members nobody is replaced.
  expect(joinedCopies(['7', '9'], [], new Set(['7', '9']))).toBe('7,9')
})
