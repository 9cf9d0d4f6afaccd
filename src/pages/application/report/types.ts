import type { Id } from '@/pages/service/people'

export interface Opinion {
  id: Id
  /** Its author; empty for an anonymous one. */
  userId: Id
  name: string
  avatar: string
  createtime: string
  content: string
}

declare module '@/pages/service/endpoints' {
  interface Endpoints {
    /** `userId` is empty for an anonymous opinion: nothing else may tell who wrote it. */
    ideasave: { sent: { content: string; userId: Id; commId: Id }; result: object }
    /** Answers a `ret` other than 0 to those who may not read opinions. */
    myIdeaList: {
      sent: { userId: Id; pageNum: number; comid: Id }
      result: { ideaList: Opinion[] | undefined; page: { pages: number } | undefined }
    }
    myIdeaDetial: { sent: { ideaId: Id; userId: Id }; result: { ideaList: Opinion[] | undefined } }
  }
}

declare module '@/platform/window/types' {
  interface PageValues {
    'pages/application/report/detail_report': { id: Id }
  }
}
