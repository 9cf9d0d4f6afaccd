/*
 * Opens one report by its id, and the report list as staff see it.
 */
import type { AreaPlaces } from './index'

export default {
  pages: [{ route: 'pages/application/report/detail_report', values: { id: 1 } }],
  staff: [{ route: 'pages/application/report/report_list' }],
} satisfies AreaPlaces
