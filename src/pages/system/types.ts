import type { NoticeEntry } from '@/pages/application/notice/types'
import type { Id } from '@/pages/service/people'

export interface SystemNotice {
  id?: Id
  title: string
  createtime: string
  content: string
}

declare module '@/pages/service/endpoints' {
  interface Endpoints {
    /** `flag` 1: notices of low batteries, 2: all others from the system. */
    getElecicNoticeList: {
      sent: { userId: Id; pageCurrent: number; flag: number }
      result: { NoticeList: NoticeEntry[] | undefined; page: { pages: number } | undefined }
    }
  }
}

declare module '@/platform/window/types' {
  interface PageValues {
    'pages/system/notice_detail': { value: SystemNotice }
  }
}
