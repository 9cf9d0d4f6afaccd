import { recordBeingSigned } from '@/pages/service/beingSigned'

export const meetingBeingSigned = recordBeingSigned('meetid')
