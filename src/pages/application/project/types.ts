import type { ChosenPerson, Id } from '@/pages/service/people'
import type { ProjectRecord } from '@/pages/service/projects'

export type { Id, ProjectRecord }

/** What a project's form holds. */
export interface ProjectFields {
  name: string
  /** The investment in 10,000 yuan. */
  money: string
  /** Who decides on business matters: customer relations has typed it in the investment's place. */
  business: string
  /** Somebody without an id is a name that customer relations has typed. */
  managers: ChosenPerson[]
  beginTime: string
  endTime: string
  content: string
  /** Addresses of pictures, joined by ",". */
  url: string
}
interface ProjectSent extends Omit<ProjectFields, 'managers' | 'business'> {
  /** Ids of the managers, joined by ",", or the name that was typed instead. */
  mainUser: string
  /** The planned days; empty where a date is missing. */
  createDay: number | ''
  detId: ''
  projectState: ''
  projectLevel: ''
  creId: Id
  comid: Id
}

/**
 * A node of a project's plan: a milestone (`flag` 0), or one of its stages (1). Lists travel as JSON text; a field that
 * no page fills in may be missing.
 */
export interface PlanNode {
  id: Id
  flag: number | string
  /** A stage's milestone. */
  pid: Id | undefined
  name: string
  projectName: string | undefined
  num: string | undefined
  money: string | undefined
  progess: number | string | undefined
  describeA: string | undefined
  beginTime: string | undefined
  endTime: string | undefined
  remark: string | undefined
  /** Pictures as the form keeps them, and as detail pages show them. */
  url: string | undefined
  imgUrl: string | undefined
  otherUrl: string | undefined
  /** Completion in percent. */
  processValue: number | string | undefined
  levelCreate: string | undefined
  general: string | undefined
  /** Who is responsible, and who gets a copy of decisions. */
  depatList: string | undefined
  responseList: string | undefined
  seeUserList: string | undefined
  /** Further facts: a list of `name` and `cont`. */
  valueV: string | undefined
  /** 1 while its closing can be asked for. */
  code: number | string | undefined
}

/** What the form of a milestone or stage holds. */
export interface PlanNodeFields {
  name: string
  money: string
  num: string
  beginTime: string
  endTime: string
  progess: string
  describe: string
  remark: string
  url: string
}
interface PlanNodeSent extends PlanNodeFields {
  flag: 0 | 1
  pid: Id
  creId: Id
}

/** A node as the list below its project or milestone shows it. */
export interface PlanNodeRow {
  id: Id
  NAME: string
  endTime: string | undefined
  processValue: number | string | undefined
  /** How it goes. */
  pName: string | undefined
  levelCreate: string | undefined
  codeName: string | undefined
  codecolor: string | undefined
}

/** What somebody has reported on a node. */
export interface PlanNodeReport {
  id: Id
  userName: string
  creTime: string
  content: string
  imgUrl: string | undefined
  /** Documents, as JSON text. */
  url: string | undefined
}

/** A dated report on the progress of a milestone, written for the whole project. */
export interface ImageProgressReport {
  id: Id
  projectCreateId: Id
  subuserName: string
  subCreTime: string
  milestoneId: Id
  milestoneName: string
  descrie: string | undefined
  /** Pictures, joined by ",". */
  url: string | undefined
}
/** The reports of a project are of both kinds. */
export type ProjectReport = PlanNodeReport | ImageProgressReport

/** What the form of such a report holds. */
export interface ImageProgressFields {
  subuserName: string
  subCreTime: string
  milestone: Pick<MilestoneOption, 'id' | 'name'>
  describe: string
  url: string
}
interface ImageProgressSent extends Omit<ImageProgressFields, 'milestone'> {
  milestoneId: Id
  projectCreateId: Id
}

export interface MilestoneOption {
  id: Id
  name: string
  progess: number | string
}

export interface MyWorkItem {
  id: Id
  name: string
  codeName: string | undefined
  codecolor: string | undefined
}

/** What an approver decides on: a project (`state` 8), a milestone (0) or a stage (1). */
export interface ProjectApprovalItem {
  id: Id
  state: number | string
  projectName: string
  jieDianName: string | undefined
  /** A project's status. */
  code: number | string | undefined
  codeName: string | undefined
  codecolor: string | undefined
}

export interface ProjectApprovalStep {
  id: Id
  step: number | string
  projectId: Id
  userId: Id
  userName: string
  /** The approver's post. */
  name: string | undefined
  avatar: string | undefined
  /** 0 pending, 1 agreed, 2 rejected, 3 not begun. */
  state: number | string
  contente: string | undefined
  imgUlr: string | undefined
}

export interface ApprovedProject {
  projectName: string
  projectSkill: string | undefined
  projectBusiness: string | undefined
  beginTime: string | undefined
  endTime: string | undefined
  projectRemark: string | undefined
  imgUrl: string | undefined
  textAddr: string | undefined
  processValue: number | string | undefined
  modelId: Id | undefined
}
export type ApprovedNode = PlanNode & { modelId: Id | undefined }

/** An earlier version that was rejected, and why. */
export interface Revision {
  name: string
  avatar: string | undefined
  code: number | string
  result: string
}

interface ApprovalPage {
  page: { pages: number } | undefined
  projectList: ProjectApprovalItem[] | undefined
}
interface ApprovalSent {
  /** 0 the approval of the item itself, 1 of its closing. */
  code: 0 | 1
  userId: Id
  comid: Id
  pageNum: number
  condition: ''
}

interface ReportSent {
  userId: Id
  content: string
  /** Documents, as JSON text. */
  url: string
  imgUrl: string
}

declare module '@/pages/service/endpoints' {
  interface Endpoints {
    projectCreateAdd: { sent: ProjectSent & { other: 0 }; result: object }
    /** `flag` 1 deletes. */
    projectCreateUpdate: { sent: ProjectSent & { flag: 0 | 1; id: Id }; result: object }

    /** The nodes right below a project or a milestone. */
    projectPlantList: {
      sent: { userId: Id; pageNum: 0; condition: ''; conditionLeft: Id; comid: Id; code: '' }
      result: { projectList: PlanNodeRow[] | undefined }
    }
    /** All reports on a project's nodes. */
    selectProjectPlantList: {
      sent: { id: Id }
      result: { plantMain: { plantReport: PlanNodeReport[] | undefined } | undefined }
    }
    selectProjectPlantMainDetial: {
      sent: { id: Id }
      result: {
        plantMain: { plantDetial: PlanNode[] | undefined; plantReportList: PlanNodeReport[] | undefined } | undefined
      }
    }
    projectCreateMileStoneAdd: { sent: PlanNodeSent & { createId: Id }; result: object }
    /** `updateFlag` 1 deletes. */
    projectCreateMileStoneUpdate: { sent: PlanNodeSent & { updateFlag: 0 | 1; id: Id }; result: object }

    myWorkPlanatList: {
      sent: { userId: Id; comid: Id; pageNum: number; condition: '' }
      result: {
        page: { pages: number } | undefined
        myWorkPlantList: MyWorkItem[] | undefined
        /** How many decisions wait for the user. */
        count: number | undefined
      }
    }
    addPlantReport: { sent: ReportSent & { plantId: Id }; result: object }
    /** Asks for a node's closing. */
    planManagerSend: { sent: ReportSent & { id: Id; plantid: Id; pidV: Id; code: 9 }; result: object }

    appprojectShenList: { sent: ApprovalSent; result: ApprovalPage }
    appprojectShenListAl: { sent: ApprovalSent; result: ApprovalPage }
    projectmodelAllDetial: {
      sent: { projectid: Id; plantMainid: Id; userId: Id; state: Id }
      result: {
        projectList:
          | {
              projecList: ApprovedProject[] | undefined
              projecListMain: ApprovedNode[] | undefined
              projectContent: Revision[] | undefined
              /** Who decides on the item itself, and who on its closing. */
              projectStepList: ProjectApprovalStep[] | undefined
              projectStepLista: ProjectApprovalStep[] | undefined
            }
          | undefined
      }
    }
    /** `cflag` 1 the item itself, 2 its closing; `quDaXiao` 0 a project, 1 a node. */
    agreeProject: {
      sent: {
        id: Id
        step: Id
        userId: Id
        projectId: Id
        cflag: 1 | 2
        state: 1
        flag: 1
        quDaXiao: 0 | 1
        contente: string
        imgUlr: string
      }
      result: object
    }
    noAgreeProject: {
      sent: { id: Id; stepId: Id; userId: Id; modelId: Id; describe: string; imgUrl: string; quDaXiao: 0 | 1 }
      result: object
    }

    /** The milestones that a report can be written on. */
    projectCreateDetial: {
      sent: { detialId: Id }
      result: { result: { projectAll: MilestoneOption[] | undefined } | undefined }
    }
    projectCreateImageProgessList: {
      sent: { projectCreateId: Id }
      result: { projectList: ImageProgressReport[] | undefined }
    }
    projectCreateImageProgessAdd: { sent: ImageProgressSent; result: object }
    /** `flag` 1 deletes. */
    projectCreateImageProgessUpate: { sent: ImageProgressSent & { flag: 0 | 1; id: Id }; result: object }
  }
}

declare module '@/platform/window/types' {
  interface PageValues {
    /** `type` 2: the user's own tasks are in front. */
    'pages/application/project/project_budge': { type?: 1 | 2; id?: Id }
    'pages/application/project/project_budge_look': { projectid: Id }
    'pages/application/project/project_budge_detail': { value: ProjectRecord }
    /** With `needupdate` 1 it changes the project. */
    'pages/application/project/new_project_budge': { value?: ProjectRecord; needupdate?: 1 }
    'pages/application/project/project_budge_milepost': { projectid: Id }
    'pages/application/project/project_budge_gantetu': { projectid: Id }
    /** With `projectdetail`, a list of the one node, both forms change it. */
    'pages/application/project/new_milepost': { projectid: Id; projectdetail?: PlanNode[] }
    'pages/application/project/milepost_add_stage': {
      projectid?: Id
      milid?: Id
      name?: string
      projectdetail?: PlanNode[]
    }
    'pages/application/project/milepost_detail': { id: Id; projectid: Id }
    'pages/application/project/project_jihuadetail': { id: Id }
    /** `type` 1 asks for the node's closing. */
    'pages/application/project/project_huibao': { id: Id; type?: 1 }
    /** `type` 1 and 2: the approval of the item and of its closing. */
    'pages/application/project/project_xiangmudetail': { value: ProjectApprovalItem; type: 1 | 2 }
    /** Here 0 and 1. */
    'pages/application/project/project_mydetail': { value: ProjectApprovalItem; type: 0 | 1 }
    /** The reports of a project, or those that are handed over. */
    'pages/application/project/project_imagehome': { projectid?: Id; value?: ProjectReport[] }
    'pages/application/project/project_imagedetail': { value: ProjectReport }
    /** With `projectAll`, a list of the one report, it changes that. */
    'pages/application/project/project_imagenew': { projectid?: Id; projectAll?: ImageProgressReport[] }
  }
}
