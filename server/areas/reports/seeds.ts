/*
 * Gives the existing reports sample views, likes and comments, and sets everybody's last-seen
 * mark, once. It writes to the same stores that the report endpoints read, so the people and
 * reports must be there beforehand.
 */
import { people, seedOnce, seesWorkOf } from '../../core/index.ts'
import { lastSeen } from '../../core/lastSeen.ts'
import { reports } from '../../registers/reports.ts'
import { said, views } from './readers.ts'

seedOnce('reportReactions', () => {
  const [chen, zhou, lin, gao] = [1, 2, 3, 25].map((id) => people.get(id)!)
  const all = reports.where()
  all.forEach((report, index) => {
    const author = people.get(report.userId)!
    for (const [at, reader] of [chen!, zhou!, lin!, gao!].entries()) {
      // For the first report (index 0), positions 0 and 3 are skipped, 1 and 2 count as views, and
      // position 1 also likes it, since 1 % 4 is 1.
      if (reader.id === author.id || !seesWorkOf(reader, author) || (index + at) % 3 === 0) continue
      views.add({ report: report.id, userId: reader.id })
      if ((index + at) % 4 === 1) said.like(report.id, reader.id, true)
    }
  })
  const comment = (words: string, userId: number, text: string) => {
    // Comments find their report by words in its content; without a match nothing is added.
    const report = all.find(({ content }) => content.includes(words))
    if (report) said.comment(report.id, userId, text)
  }
  comment('康禾养老院来公司', 2, '扶手高度让工厂先出一张图，客户确认后再打样。')
  comment('康禾养老院来公司', 3, '好的，图纸明天上午给到。')
  comment('盘点差异', 1, '退货入账的流程下周一起梳理一下。')

  // Only the last days are news to people.
  const known = reports.where({ type: 0 }).at(-5)
  for (const { id } of people.where()) lastSeen('dailyReports').look(id, known?.id)
})
