import type { Id } from '../types'

/** The forms by the code that parked records and decisions carry. */
export type FormCode = 1 | 2 | 3 | 9

type Page<Name extends string> = `pages/application/approve/${Name}`
type FormRoute = Page<'Regionaltravel' | 'regionalseal' | 'askleave' | 'custom'>
type DetailRoute = Page<`approve_process_${'' | 'seal' | 'leave' | 'custom'}byme`>

interface Kind {
  code: FormCode
  form: FormRoute
  detail: DetailRoute
}

const expense: Kind = {
  code: 1,
  form: 'pages/application/approve/Regionaltravel',
  detail: 'pages/application/approve/approve_process_byme',
}
const custom: Kind = {
  code: 9,
  form: 'pages/application/approve/custom',
  detail: 'pages/application/approve/approve_process_custombyme',
}
const kinds: Record<string, Kind> = {
  0: {
    code: 3,
    form: 'pages/application/approve/askleave',
    detail: 'pages/application/approve/approve_process_leavebyme',
  },
  5: {
    code: 2,
    form: 'pages/application/approve/regionalseal',
    detail: 'pages/application/approve/approve_process_sealbyme',
  },
  7: expense,
  8: expense,
}

/** The pages for a template's model: 0 leave, 5 seal, 7 expense, 8 general, any other one with fields of its own. */
export const kindOf = (model: Id | undefined): Kind => kinds[String(model)] ?? custom

/** The detail page that a decision returns to. */
export const detailOf = (code: Id | undefined): DetailRoute =>
  Object.values(kinds).find((kind) => String(kind.code) === String(code))?.detail ?? custom.detail
