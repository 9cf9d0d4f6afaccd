import { momentOf } from '@/pages/service/dates'
import { written } from '@/pages/service/texts'
import { type ApplicationFieldRow, type Id, leaveTypes, sealKinds } from '../types'

export type Detail = readonly [label: string, value: string]

export const sealNames = (codes: Id | undefined): string =>
  String(codes ?? '')
    .split(',')
    .flatMap((code) => sealKinds[code.trim()] ?? [])
    .join()

const withUnit = (value: unknown, unit: string) => written(value) && written(value) + unit

function modelDetails(row: ApplicationFieldRow): Detail[] {
  switch (String(row.modelNum)) {
    case '0':
      return [
        ['请假类型：', leaveTypes[row.typenameId] ?? ''],
        ['请假天数：', withUnit(row.dayCount, ' 天')],
        ['请假时间：', `${momentOf(written(row.beginTime))} --\n${momentOf(written(row.endTime))}`],
      ]
    case '5':
      return [
        ['印章归属单位：', written(row.orderUrl)],
        ['印章种类：', sealNames(row.orderClassId)],
        ['用印日期：', written(row.orderTime)],
      ]
    case '7':
      return [['金额：', withUnit(row.reimbursement, '元')]]
    default:
      return []
  }
}

/** What an application says, line by line. */
export function detailsOf(rows: readonly ApplicationFieldRow[]): Detail[] {
  const [first] = rows
  if (!first) return []
  const theme: Detail[] = written(first.theme) ? [['主题：', first.theme]] : []
  const lines = rows.map(({ tname, tvalue, content }): Detail =>
    written(tname) ? [`${tname}：`, written(tvalue)] : ['理由：', written(content)],
  )
  return [['流程编号：', written(first.applytypeNum)], ...theme, ...modelDetails(first), ...lines]
}
