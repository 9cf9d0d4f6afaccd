import { currentUser } from '@/pages/service/currentUser'
import type { ListPage } from '@/pages/service/pagedList'
import { ask } from '@/pages/service/request'

export interface SystemNotice {
  id?: number | string
  title: string
  createtime: string
  content: string
}

export async function systemNotices(pageCurrent: number): Promise<ListPage<SystemNotice>> {
  const { NoticeList, page } = await ask<{ NoticeList?: SystemNotice[]; page?: { pages: number } }>(
    'getElecicNoticeList',
    { userId: currentUser().user_id, pageCurrent, flag: 2 },
  )
  // The server also answers the page whose index equals the count.
  return { rows: NoticeList, pages: Number(page?.pages ?? 0) + 1 }
}
