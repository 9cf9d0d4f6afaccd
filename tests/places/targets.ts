/*
 * Opens targets by id and a list by month, and the form for a new one by three taps in a row.
 */
import type { AreaPlaces } from './index'

const area = 'pages/application/target'
/**
 * The UTC month as `YYYY-MM`, taken once on loading.
 */
const month = new Date().toISOString().slice(0, 7)

export default {
  pages: [
    { route: `${area}/target_detail`, values: { targetid: 2 } },
    { route: `${area}/target_mylist`, values: { current: 0, date: month } },
  ],
  opened: [
    { route: `${area}/target_detail`, values: { targetid: 3 }, taps: ['修改计划'] },
    { route: `${area}/target_newadd`, taps: ['目标类型', '季度目标', '目标周期'] },
  ],
} satisfies AreaPlaces
