import { recordBeingSigned } from '@/pages/service/beingSigned'

export const noticeBeingSigned = recordBeingSigned('noticeid')
