import { type ApplicationFieldRow, given, type Id, leaveTypes, sealKinds } from '../types'

export interface Detail {
  label: string
  value: string
  /** A long text that stands below its label. */
  wide?: boolean
}

export const prompt = '请选择'

/** A value as it is read: a prompt that was sent in its place is none. */
export const written = (value: unknown): string => (given(value) && value !== prompt ? String(value) : '')

export const sealNames = (codes: Id | undefined): string =>
  String(codes ?? '')
    .split(',')
    .flatMap((code) => sealKinds[code.trim()] ?? [])
    .join()

function modelDetails(row: ApplicationFieldRow): Detail[] {
  switch (String(row.modelNum)) {
    case '0':
      return [
        { label: '请假类型', value: leaveTypes[row.typenameId] ?? '' },
        { label: '请假天数', value: `${written(row.dayCount)} 天` },
        { label: '请假时间', value: `${written(row.beginTime)} --\n${written(row.endTime)}` },
      ]
    case '5':
      return [
        { label: '印章归属单位', value: written(row.orderUrl) },
        { label: '印章种类', value: sealNames(row.orderClassId) },
        { label: '用印日期', value: written(row.orderTime) },
      ]
    case '7':
      return [{ label: '金额', value: `${written(row.reimbursement)}元` }]
    default:
      return []
  }
}

/** What an application says, line by line. */
export function detailsOf(rows: readonly ApplicationFieldRow[]): Detail[] {
  const [first] = rows
  if (!first) return []
  const theme = given(first.theme) ? [{ label: '主题', value: first.theme }] : []
  const lines = rows.map(({ tname, ttype, tvalue, content }) =>
    given(tname)
      ? { label: tname!, value: written(tvalue), wide: Number(ttype) === 2 }
      : { label: '理由', value: written(content), wide: true },
  )
  return [{ label: '流程编号', value: first.applytypeNum }, ...theme, ...modelDetails(first), ...lines]
}

/** Addresses that a record keeps as one text. */
export const picturesOf = (text: unknown): string[] => written(text).split(',').filter(Boolean)
