/*
 * Seeds the assessments store with one record per colleague of company 100001 for each of three
 * past months. The two older months are complete, while last month mixes records that are unsent,
 * sent but ungraded, and graded.
 */
import { colleaguesOf, seedOnce } from '../../core/index.ts'
import { dayFromNow, monthFromNow } from '../../core/times.ts'
import { assessments } from './store.ts'

/** The months before this one, which is still to be launched. */
seedOnce('assessments', () => {
  const [chen, zhou, lin, gao, hu] = [1, 2, 3, 25, 26]
  const texts = [
    '按计划完成本月任务，客户反馈及时处理，无遗留问题。',
    '重点项目如期推进，两项工作顺延到下月初完成。',
    '完成全部考核任务，另外协助同事处理了三起退换货。',
  ]
  const reasons = ['完成情况良好，继续保持。', '整体不错，资料归档还可以更及时。', '']
  for (const months of [-3, -2, -1]) {
    const month = monthFromNow(months)
    const last = months === -1
    for (const [index, { id: userId }] of colleaguesOf(100001).entries()) {
      // Of last month some are still open: they wait for their owner, or for a grade.
      const filled = !last || (userId !== lin && userId !== zhou && index % 5 !== 4)
      // Adding 5 keeps the index from going negative: colleague 0 three months ago gives (0 - 3 +
      // 5) % 5 = 2, a C, and a month later 3, an A.
      const grade = 'BBCAC'[(index + months + 5) % 5]!
      const graded = !last || ![gao, hu].includes(userId)
      // Nobody grades themselves, so zhou's own record goes to chen; gao gets both as reviewers.
      const reviewers = [userId === zhou ? chen : zhou, ...(userId === gao ? [chen] : [])]
      assessments.add({
        userId,
        month,
        beginTime: last ? dayFromNow(-3) : `${month}-25`,
        endTime: last ? dayFromNow(7) : `${month}-28`,
        content: filled ? texts[index % texts.length]! : '',
        source: filled ? 'BACBB'[index % 5]! : '',
        submitTime: filled ? `${last ? dayFromNow(-2) : `${month}-26`} 17:${10 + index}` : '',
        reviewers: filled
          ? reviewers.map((reviewer) => ({
              userId: reviewer,
              source: graded ? grade : '',
              reason: graded ? reasons[index % reasons.length]! : '',
            }))
          : [],
      })
    }
  }
})
