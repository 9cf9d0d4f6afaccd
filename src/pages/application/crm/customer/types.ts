import { parkedForm } from '@/pages/service/parkedForm'
import type { ChosenPerson, Id } from '@/pages/service/people'

/** A folder of customers; folders nest to any depth. */
export interface CustomerClassFolder {
  id: Id
  name: string
  /** Its place among its neighbours, as typed. */
  code: string
}

export interface CustomerListEntry {
  customerId: Id
  /** The values joined by ",": the picture's address, the name, the phone number, then the others. */
  customerValue: string
  customerFollow: { userName: string }[] | undefined
}

export interface FieldOption {
  id: Id
  name: string
}

/** An attribute of customers in its model, the picture first. */
export interface CustomerModelField {
  id: Id
  /** 0 the picture, 1 to 5 what every model has, above 5 the company's own. */
  num: number | string
  name: string
  type: number | string
  required: string | undefined
  /** "0" for those that every model has. */
  flag: string
  /** Of a date, its format. */
  filedList: string | undefined
}

/** A customer's value of an attribute. */
export interface CustomerFieldValue {
  num: number | string
  filedId: Id
  name: string
  type: number | string
  required: string | undefined
  value: string | undefined
  /** The chosen options of a choice. */
  customerFileValue: FieldOption[] | undefined
}

/** The company that a customer works for. */
export interface CustomerCompanyRecord {
  id: Id
  name: string
  /** Its head count, one of the given bands. */
  num: string
  /** Its industry. */
  position: string
  comid: Id
}

export interface CustomerProject {
  id: Id
  projectName: string
  projectRemark: string
  projectCreTime: string
  /** As the register keeps it: show it by `namesIn`. */
  projectManager: string
  projectSkill: string
}

export interface CustomerDetailAnswer {
  modelId: Id
  customerMessage: CustomerFieldValue[] | undefined
  customerUserList: { followId: Id; userName: string; avatar: string }[] | undefined
  customerCompanyList: CustomerCompanyRecord[] | undefined
  /** `concatUser` and `concatUserId` name colleagues, joined by ",". */
  customerRelationList:
    { relation: string; concatUser: string; concatUserId: string | undefined; creName: string }[] | undefined
  projectList: CustomerProject[] | undefined
}

/** What somebody wrote about the contact with a customer. */
export interface CustomerFollowRecord {
  id: Id
  content: string
  creTime: string
  NAME: string
  avatar: string
}

export interface CustomerCardAnswer {
  /** Picture, name, phone, need, source, level. */
  customerMessage: CustomerFieldValue[] | undefined
  customerFollowList: CustomerFollowRecord[] | undefined
  customerFollowUser: { names: string }[] | undefined
}

export interface FollowUpComment {
  id: Id
  content: string
  userName: string
  avatar: string
  creTime: string
}

/** Lists travel as ids joined by ",". */
interface CustomerFields {
  /** All values by their place in the model. */
  data: string
  folowUserIds: string
  customerArray: Id
  customerRelation: string
  projectIds: string
  customerModelId: Id
  customerClassId?: Id
}

interface ModelFields {
  modelName: string
  /** The new and changed attributes as JSON. */
  filedList: string
  functionList: string
  userId: Id
  comid: Id
}

declare module '@/pages/service/endpoints' {
  interface Endpoints {
    customerRelationList: {
      sent: { pid: Id; flag: 1; comid: Id; condition: string; pageCurrent: number; userId: Id }
      result: {
        supplierClass: CustomerClassFolder[] | undefined
        customerList: CustomerListEntry[] | undefined
        page: { pages: number } | undefined
      }
    }
    addCustomerClass: {
      sent: { supplierClassName: string; pid: Id; comid: Id; userId: Id; code: string }
      result: object
    }
    /** `flag` 0 renames, 1 deletes. */
    kehusupplierClassUpdate: {
      sent: { supplierClassName: string; supplierClassId: Id; flag: 0 | 1; pid: Id; code: string }
      result: object
    }
    selectCustomerModelList: { sent: { comid: Id }; result: { id: Id; NAME: string }[] | undefined }
    selectCustomerModelDetial: {
      sent: { modelId: Id }
      result: {
        customerModel: { NAME: string }[] | undefined
        customerList: CustomerModelField[] | undefined
        /** Positions of the sections that are on. */
        customerFunction: number[] | undefined
      }
    }
    addCustomerModel: { sent: ModelFields; result: object }
    updatCustomerModel: { sent: ModelFields & { modelId: Id; deleFiledId: string }; result: object }
    selectCustomerFiledContentForId: { sent: { modelFileId: Id }; result: FieldOption[] | undefined }
    selectCustomerDetialForId: { sent: { customerId: Id }; result: CustomerDetailAnswer }
    selectCustomerMessage: { sent: { customerId: Id }; result: CustomerCardAnswer }
    addCustomerForModel: { sent: CustomerFields & { creId: Id }; result: object }
    updateCustomerMessage: { sent: CustomerFields & { id: Id; deleted: 0 }; result: object }
    selectCustomerCompanyList: { sent: { comid: Id }; result: CustomerCompanyRecord[] | undefined }
    addCustomerCompany: { sent: { comid: Id; name: string; position: string; num: string }; result: object }
    addCustomerFllow: { sent: { content: string; creId: Id; customerId: Id }; result: object }
    updateCustomerFllow: {
      sent: { content: string; creId: Id; customerId: Id; deleted: 0 | 1; id: Id }
      result: object
    }
    selectCustomerFollowDiscussList: { sent: { followId: Id }; result: FollowUpComment[] | undefined }
    addCustomerFllowDiscuss: { sent: { followId: Id; content: string; discussId: Id }; result: object }
    updateCustomerFllowDiscuss: {
      sent: { followId: Id; content: string; discussId: Id; id: Id; deleted: 1 }
      result: object
    }
  }
}

export interface CustomerFormField {
  id: Id
  /** Its number in the model. */
  num: number | string
  name: string
  type: number | string
  /** The text "true" where it must be filled in. */
  required: string | undefined
  /** The value in words. */
  count: string
  filedList?: string | undefined
  contList?: FieldOption[]
}

/** A project that serves as an example of what was done for the customer. */
export interface ProjectCaseEntry {
  id: Id
  name: string
  price: string
  beizhu: string
}

/** The customer form while one of its pickers is open. */
export interface CustomerFormState {
  modelList: CustomerFormField[]
  imgUrl: string
  customerelationUserName: string
  modelid: Id
  buttonid?: string
  deptid?: string
  /** Who looks after the customer. */
  genjinList: ChosenPerson[]
  moreList: { name: string; checked: boolean }[]
  /** The customer's company, if any. */
  companyList: CustomerCompanyRecord[]
  /** "1" where a stored customer is changed, whose id is `customdetailid`. */
  changeCustomer?: string
  customdetailid?: string
  guanlianpeopelList: ChosenPerson[]
  /** Whom the people picker chooses: 1 followers, 2 related colleagues. */
  peopleflag?: 1 | 2 | ''
  check_user_list: ProjectCaseEntry[]
}
export const customerForm = parkedForm<CustomerFormState>('AllCustomerList', 'plain')

export interface AttributeOption {
  /** Only of stored ones. */
  id?: Id
  name: string
}

/** An attribute of a company's own, as its model's editor holds it. */
export interface ModelAttributeEntry {
  /** Only of stored ones. */
  id?: Id
  /** Its place in the model, above 5. */
  num: string
  name: string
  type: number | ''
  mustwrite: boolean
  /** 2 once a stored one was changed here: only those, and new ones, are sent. */
  checked?: 2
  /** The options of a choice, or the format of a date. */
  chooseList: AttributeOption[]
}

export interface ModelEditorState {
  modelname: string
  kehuxinxiList: ModelAttributeEntry[]
  /** The ids of those that are stored, also where they were taken out here. */
  storedIds?: Id[] | undefined
  moreList: CustomerFormState['moreList']
}
/** The model's editor while one of its attributes is edited, and that attribute while its type is chosen. */
export const modelEditor = parkedForm<ModelEditorState>('kehumodelList')
export const attributeEditor = parkedForm<ModelAttributeEntry>('kehuxinxiList')

/** What the list answers to a page that lets the user choose a customer there. */
export interface ChosenCustomer {
  id: Id
  name: string
  avatar: string
}

/** `depid` is the folder. */
type AreaValues = { depid?: Id }

declare module '@/platform/window/types' {
  interface PageValues {
    /** `name` is the folder's. With `clientcustomer` 1 it chooses a customer. */
    'pages/application/crm/customer/customer': {
      id?: Id
      depid?: Id
      name?: string
      clientcustomer?: 1
    }
    'pages/application/crm/customer/choosekehumodel': AreaValues
    /** With `modelid` for a new customer, with `id` for a stored one. */
    'pages/application/crm/customer/BuildCustomer': AreaValues & { id?: Id; modelid?: Id; buttonid?: Id }
    /** Whom it chooses: 1 followers, 2 related colleagues. */
    'pages/application/crm/customer/RelationName': { titlename: string; peopleflag: 1 | 2 }
    'pages/application/crm/customer/optionhome': { value: CustomerFormField }
    'pages/application/crm/customer/addcustomer_client': { value?: ProjectCaseEntry }
    'pages/application/crm/customer/Customerdetails': AreaValues & { id: Id }
    'pages/application/crm/customer/custome_Dteail': { id: Id }
    /** `id` is the customer's; with `value` a stored record. */
    'pages/application/crm/customer/follow_record': AreaValues & { id: Id; value?: CustomerFollowRecord }
    'pages/application/crm/customer/follow_detail': AreaValues & { id: Id; value: CustomerFollowRecord }
    'pages/application/crm/customer/editkehumodel': { modelid?: Id }
    /** `index` is the place of a known attribute in the editor's list. */
    'pages/application/crm/customer/addmodeledit': { index?: number }
  }
  interface PageAnswers {
    'pages/application/crm/customer/customer': ChosenCustomer
    'pages/application/crm/customer/addcustomer_client': ProjectCaseEntry
  }
}
