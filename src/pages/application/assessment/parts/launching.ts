import { fetchRights } from '@/pages/service/areaRights'

/** The right to launch a month's assessment, and to say who needs none. */
export const launchRight = 'CDBH00016001'
/** The page that the role menu opens: its entry holds the rights of the area. */
export const entryPage = 'pages/application/assessment/user_assessment'

export const mayLaunch = async () => (await fetchRights(entryPage)).has(launchRight)
