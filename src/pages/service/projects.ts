import { currentUser } from './currentUser'
import { pagedEndpoint } from './pagedEndpoint'
import type { Id } from './people'
import { written } from './texts'

/**
 * A project of the company's one register. Customer relations and planning both write it, and read two fields otherwise:
 * show `projectManager` by `namesIn`, and `projectBusiness` as money only where `investmentIn` finds some. A change sends
 * back as it came what the user left alone.
 */
export interface ProjectRecord {
  id: Id
  projectName: string
  projectRemark: string | undefined
  /** Planning: its managers, as a JSON list. Customer relations: who decides for the management, as typed. */
  projectManager: string | undefined
  /** Who decides on technical matters, as typed. */
  projectSkill: string | undefined
  /** Planning: the investment in 10,000 yuan. Customer relations: who decides on business matters, as typed. */
  projectBusiness: string | undefined
  projectCreTime: string | undefined
  beginTime: string | undefined
  endTime: string | undefined

  /** The rest is planning's; its names for what stands above come first. */
  name: string | undefined
  content: string | undefined
  money: string | undefined
  /** Ids and names of the managers, both joined by ",". */
  userName: string | undefined
  userNameList: string | undefined
  /** Addresses of pictures, joined by ",". */
  url: string | undefined
}

/**
 * What both areas keep in one field. An older record may have it in `money` alone. That doesn't tell for a project with a
 * name there: servers answer 0 for it, or the name once more.
 */
export const businessIn = ({ projectBusiness, money }: Partial<ProjectRecord>): string =>
  written(projectBusiness) || (Number(money) === 0 ? '' : written(money))

/** The investment; nothing where its field holds somebody who decides on business matters. */
export function investmentIn(project: Partial<ProjectRecord>): string {
  const kept = businessIn(project)
  return /^\d[\d.,]*$/.test(kept) ? kept : ''
}

interface ProjectCustomer {
  supplierId: Id
  customerName: string
  avatar: string | undefined
  projectbudget: string | undefined
  remark: string | undefined
}

interface ProjectFollower {
  followUserId: Id
  userName: string
  avatar: string | undefined
  followState: string | undefined
  followTime: string | undefined
}

interface ProjectPage {
  page: { pages: number }
  projectList: ProjectRecord[] | undefined
}

declare module '@/pages/service/endpoints' {
  interface Endpoints {
    /** Both names lead to one operation. */
    projectList: { sent: { comid: Id; condition: string; pageNum: number }; result: ProjectPage }
    allprojectList: { sent: { userId: Id; comid: Id; condition: string; pageNum: number }; result: ProjectPage }
    projectDetial: {
      sent: { projectId: Id }
      result: {
        /** The one that was asked for. */
        projectList: ProjectRecord[] | undefined
        projectCustomerList: ProjectCustomer[] | undefined
        projectFollowList: ProjectFollower[] | undefined
      }
    }
  }
}

const projectPage = pagedEndpoint('projectList', {
  page: 'pageNum',
  pages: 'result.page.pages',
  rows: 'result.projectList',
})
/** One page of the company's projects whose name holds the searched text. */
export const projects = (index: number, condition: string) =>
  projectPage(index, { condition, comid: currentUser().com_Id })
