import type { AreaPlaces } from './index'

const area = 'pages/application/assessment'
const now = new Date()
const lastMonth = new Date(Date.UTC(now.getFullYear(), now.getMonth() - 1, 1)).toISOString().slice(0, 7)

export default {
  pages: [
    { route: `${area}/make_assessment`, values: { id: 1 } },
    { route: `${area}/details_assessment`, values: { id: 1 } },
    { route: `${area}/content_assessment`, values: { id: 1 } },
    { route: `${area}/complete_assessment_bymonth`, values: { month: lastMonth } },
    { route: `${area}/complete_assessment_bymemonth`, values: { month: lastMonth } },
  ],
  opened: [
    { route: `${area}/make_assessment`, values: { id: 1 }, taps: ['月考核任务详情'] },
    { route: `${area}/details_assessment`, from: { route: `${area}/needme_assessment` }, taps: ['高翔', '评分'] },
  ],
  staff: [{ route: `${area}/open_assessment` }, { route: `${area}/set_assessment` }],
} satisfies AreaPlaces
