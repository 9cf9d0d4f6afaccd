import { areaRight } from '@/pages/service/areaRights'

const entryPage = 'pages/application/assessment/user_assessment'
const code = 'CDBH00016001'

/** To launch a month's assessment. */
export const launch = areaRight(entryPage, code, '您没有发起考核的权限')
/** To say who needs none. */
export const exempt = areaRight(entryPage, code, '您没有设置考核人员的权限')
