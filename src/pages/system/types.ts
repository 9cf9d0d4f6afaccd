import type { Id } from '@/pages/service/people'

export interface SystemNotice {
  id?: Id
  title: string
  createtime: string
  content: string
}

declare module '@/pages/service/endpoints' {
  interface Endpoints {
    getElecicNoticeList: {
      sent: { userId: Id; pageCurrent: number; flag: number }
      result: { NoticeList: SystemNotice[] | undefined; page: { pages: number } | undefined }
    }
  }
}

declare module '@/platform/window/types' {
  interface PageValues {
    'pages/system/notice_detail': { value: SystemNotice }
  }
}
