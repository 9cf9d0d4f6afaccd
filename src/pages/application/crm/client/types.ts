import { parkedForm } from '@/pages/service/parkedForm'
import type { ChosenPerson, Id } from '@/pages/service/people'

/** A customer of a project, as the form holds it. */
export interface ProjectCustomerEntry {
  id: Id
  name: string
  avatar: string
  /** What the customer would spend, as typed. */
  price: string
  beizhu: string
}

/** A colleague who looks after a project, as the form holds them. */
export interface ProjectFollowerEntry {
  id: Id
  name: string
  avatar: string
  state: string
  date: string
}

/** The project form while its customers or followers are edited on other pages. */
export interface ProjectFormState {
  namecontent: string
  explaincontent: string
  /** Who decides for the management, on technical and on business matters. */
  managerdecision: string
  technologydecision: string
  businessdecision: string
  /** "1" where a stored project is changed, whose id is `clientId`. */
  updateclient?: string
  clientId?: Id
  customers: ProjectCustomerEntry[]
  followers: ProjectFollowerEntry[]
}
export const projectForm = parkedForm<ProjectFormState>('clientList', {
  apart: { customers: 'check_user_list', followers: 'check_follow_list' },
})

/** A project that another page's form refers to. */
export interface ProjectReference {
  projectId: Id
  projectName: string
  /** As the register keeps it: show it by `namesIn`. */
  projectManager: string
}

/** Lists travel as texts joined by ",", those of the customers and those of the followers each in one order. */
interface ProjectFields {
  projectName: string
  projectRemark: string
  projectManager: string
  projectSkill: string
  projectBusiness: string
  projectCreId: Id
  customers: string
  projectbudgets: string
  projectRemarks: string
  followUserIds: string
  followTimes: string
  followStates: string
  comid: Id
}

declare module '@/pages/service/endpoints' {
  interface Endpoints {
    projectSave: { sent: ProjectFields; result: object }
    projectUpdate: { sent: ProjectFields & { projectId: Id }; result: object }
    projectDel: { sent: { projectId: Id }; result: object }
  }
}

/** Contact persons of a customer, each field their values joined by ",". */
interface JoinedContacts {
  contasName: string | undefined
  contasPhone: string | undefined
  contasTel: string | undefined
  contasPost: string | undefined
  contasEmail: string | undefined
  contasRemarks: string | undefined
}

/** A customer as the older customer pages know them. */
export interface CustomerDetailEntry extends JoinedContacts {
  name: string
  addr: string | undefined
  customerState: string | undefined
  customerStateName: string | undefined
  /** Their class, a `code` of the tree. */
  level: string | undefined
  levelName: string | undefined
  dealState: string | undefined
  dealStateName: string | undefined
  /** Ids of those who look after them, joined by ",". */
  userid: string | undefined
}

export interface ContactPerson {
  name: string
  phone: string
  tel: string
  post: string
  email: string
  remark: string
}

interface CodedEntry {
  code: string
  name: string
}

declare module '@/pages/service/endpoints' {
  interface Endpoints {
    customerDetial: {
      sent: { customerId: Id; comid: Id }
      result: { customerDetail: CustomerDetailEntry[] | undefined; customerAvatar: string | undefined }
    }
    groupTreelist: { sent: object; body: { id: Id; name: string; nextList: CodedEntry[] | null | undefined }[] }
    /** "0002" the states of customers, "0004" those of their deals. */
    selectListForNameByListId: { sent: { id: '0002' | '0004' }; result: CodedEntry[] | undefined }
    customupdate: {
      sent: {
        customerId: Id
        name: string
        addr: string
        customerState: string
        customerLeve: string
        dealState: string
        lng: ''
        lat: ''
        customerConcatName: string
        customerConcatPhone: string
        customerConcatTel: string
        customerConcatPost: string
        customerConcatEmail: string
        customerConcatRemak: string
        userId: Id
      }
      result: object
    }
  }
}

declare module '@/platform/window/types' {
  interface PageValues {
    /** `id` is the menu entry. Forms of customers and of receivables let the user choose a project here. */
    'pages/application/crm/client/client': { id?: Id; customerclient?: 1; toCliiection?: 1; depid?: Id }
    'pages/application/crm/client/client_detail': { id: Id }
    /** With `id` for a stored project. */
    'pages/application/crm/client/new_client': { id?: Id }
    'pages/application/crm/client/addcustomer_people': { value?: ProjectCustomerEntry }
    'pages/application/crm/client/client_detail_info': { id: Id }
    'pages/application/crm/client/edit_client': { id: Id }
    /** With `check_user_list` those colleagues are added first. */
    'pages/application/crm/client/add_followc': { id: Id; check_user_list?: string }
    'pages/application/crm/client/addfollow_people': { value?: ProjectFollowerEntry }
  }
  interface PageAnswers {
    'pages/application/crm/client/client': ProjectReference
    'pages/application/crm/client/comm_people': ChosenPerson
    'pages/application/crm/client/follow_department': ChosenPerson
    'pages/application/crm/client/addcustomer_people': ProjectCustomerEntry
    'pages/application/crm/client/addfollow_people': ProjectFollowerEntry
  }
}
