import type { Id } from '@/pages/service/people'

export interface SalarySlipEntry {
  messageId: Id
  titleName: string
}

export interface SalarySlipLine {
  name: string
  /** The value as the company wrote it. */
  excelValue: string
}

export interface SalarySlip {
  /** `flag` 0: not signed yet. `imgUrl` is the path of the signature's picture. */
  map2: { flag: number | string; imgUrl: string }
  messageSend: SalarySlipLine[] | undefined
}

/** What a page hands, in memory, to one that needn't ask for the password again. */
export const passwordProven = Symbol('password proven')

declare module '@/pages/service/endpoints' {
  interface Endpoints {
    salaryList: { sent: { userId: Id; comid: Id }; result: { supplierClassList: SalarySlipEntry[] | undefined } }
    salaryDetial: { sent: { userId: Id; messageId: Id }; result: SalarySlip }
    salarySignEnsure: { sent: { userId: Id; salaryId: Id; imgUrl: string }; result: object }
  }
}

declare module '@/platform/window/types' {
  interface PageValues {
    /** `name` is the payslip's title. */
    'pages/application/wages/wages_datial': { messageId: Id; name?: string }
  }
}
