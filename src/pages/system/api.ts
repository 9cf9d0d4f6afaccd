import { currentUser } from '@/pages/service/currentUser'
import { pagedEndpoint } from '@/pages/service/pagedEndpoint'

const notices = pagedEndpoint('getElecicNoticeList', {
  page: 'pageCurrent',
  rows: 'result.NoticeList',
  pages: 'result.page.pages',
  lastIsCount: true,
})
export const systemNotices = (page: number) => notices(page, { userId: currentUser().user_id, flag: 2 })
