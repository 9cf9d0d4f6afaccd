import type { Id } from '@/pages/service/people'

/** A category of courses, with those below it. */
export interface CourseClassEntry {
  id: Id
  name: string
  twoClass: { id: Id; name: string }[] | undefined
}

/** A course as the list shows it. */
export interface CourseEntry {
  id: Id
  /** Address of the cover. */
  frontcover: string
  title: string
  teacherName: string
}

export interface CourseIntroduction {
  title: string
  /** How many people have joined. */
  number: number | string
  teacherName: string
  content: string
}

/** A chapter, section or lesson. */
export interface CourseCatalogueNode {
  id: Id
  name: string
  net?: CourseCatalogueNode[] | undefined
  /** How long it takes, on what is opened. */
  time?: string | undefined
  /** Address of its document or video. */
  keChengUrl?: string | undefined
}

export interface CourseComment {
  avatar: string
  name: string
  creTime: string
  content: string
}

/** What narrows the list: a text, an order or a category, one at a time. */
export interface CourseFilter {
  condiiton: string
  /** 0 the newest first, 1 the most studied; empty for the server's own order. */
  flag: 0 | 1 | ''
  tasteClassId: Id
}

declare module '@/pages/service/endpoints' {
  interface Endpoints {
    classList: { sent: object; result: { classList: CourseClassEntry[] | undefined } }
    keChengListForCondition: {
      sent: CourseFilter & { userId: Id; pageCurrent: number }
      result: { teamContentDetial: CourseEntry[] | undefined; page: { pages: number | string } | undefined }
    }
    /** `flag` says which part of the course is asked for: 0 introduction, 1 catalogue, 2 comments. */
    keChengDetial: {
      sent: { userId: Id; keChengPackageId: Id; flag: 0 | 1 | 2; pageCurrent: 0 }
      result: {
        classPackage?: CourseIntroduction[]
        keChengList?: CourseCatalogueNode[]
        keChengDiscussList?: CourseComment[]
      }
    }
    addAllDiscuss: { sent: { userId: Id; content: string; classPackageId: Id }; result: object }
  }
}

declare module '@/platform/window/types' {
  interface PageValues {
    'pages/book/course_Detail': { id: Id; titleimg: string; name: string }
  }
}
