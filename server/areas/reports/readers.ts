import { gone, people, type Person, reactions, records, refuse, seesWorkOf, type Stored } from '../../core/index.ts'
import { type Report, reports } from '../../registers/reports.ts'

/** What readers leave: comments and likes, and that they have opened a report. */
export const said = reactions('reports')
export const views = records<{ report: number; userId: number }>('reportViews')

/** What somebody may read, the newest first. Those who have left the company stay readable. */
export function reportsFor(reader: Stored<Person>, type?: number): Stored<Report>[] {
  const authors = new Set(people.where((author) => seesWorkOf(reader, author)).map(({ id }) => id))
  return reports
    .where((report) => (type === undefined || report.type === type) && authors.has(report.userId))
    .toSorted((one, other) => other.time.localeCompare(one.time) || other.id - one.id)
}

export function reportFor(reader: Stored<Person>, id: number | string): Stored<Report> {
  const report = reports.get(id)
  if (!report) gone('该汇报已删除')
  const author = people.get(report.userId)
  if (!author || !seesWorkOf(reader, author)) refuse('您不能查看该汇报')
  return report
}
