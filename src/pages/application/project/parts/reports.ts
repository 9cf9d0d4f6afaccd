import { written } from '@/pages/service/texts'
import type { ImageProgressReport, ProjectReport } from '../types'

/** Whether a report is on the progress of a milestone: these can be changed. */
export const isImageReport = (report: ProjectReport): report is ImageProgressReport => 'projectCreateId' in report

/** What both kinds of report tell, each in fields of its own. */
export const reportOf = (report: ProjectReport) =>
  isImageReport(report)
    ? {
        reporter: written(report.subuserName),
        time: written(report.subCreTime),
        text: written(report.descrie),
        milestone: written(report.milestoneName),
        pictures: report.url,
        documents: undefined,
      }
    : {
        reporter: written(report.userName),
        time: written(report.creTime),
        text: written(report.content),
        milestone: '',
        pictures: report.imgUrl,
        documents: report.url,
      }
