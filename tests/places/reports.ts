/*
 * Opens reports by id, day, week or month, the week being a fixed label.
 */
import type { AreaPlaces } from './index'

const area = 'pages/application/work_report'
/**
 * Cut from the UTC time: `2031-05-09T08:00:00.000Z` gives `2031-05`, and the daily page's `-01`
 * makes it the first of that month.
 */
const month = new Date().toISOString().slice(0, 7)

export default {
  pages: [
    { route: `${area}/work_detail`, values: { id: 1 } },
    { route: `${area}/daily_detail`, values: { dailTime: `${month}-01` } },
    { route: `${area}/weekly_detail`, values: { dailTime: '2026年3月第三周' } },
    { route: `${area}/mothly_detail`, values: { dailTime: month } },
    { route: `${area}/month_stat`, values: { time: month } },
    { route: `${area}/month_stat_per`, values: { usrId: 3, time: month } },
  ],
  opened: [{ route: `${area}/work`, taps: ['新增'] }],
} satisfies AreaPlaces
