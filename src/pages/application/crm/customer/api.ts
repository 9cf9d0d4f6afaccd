import { currentUser } from '@/pages/service/currentUser'
import { pagedEndpoint } from '@/pages/service/pagedEndpoint'
import type { Id } from '@/pages/service/people'
import { ask, onlyZero } from '@/pages/service/request'
import { dateFormats, defaultPicture, pictureOf, takesOptions } from './parts/attributes'
import { freshFields, sections, storedForm, valueText } from './parts/customerForm'
import type {
  CustomerClassFolder,
  CustomerFormState,
  CustomerListEntry,
  CustomerModelField,
  ModelEditorState,
} from './types'

const user = () => currentUser()

// Folders and their customers

const level = pagedEndpoint('customerRelationList', {
  page: 'pageCurrent',
  pages: 'result.page.pages',
  rows: 'result.customerList',
})

/** A customer in the list. */
export interface CustomerRow {
  id: Id
  name: string
  phone: string
  avatar: string
  followers: string
}

function toRow({ customerId, customerValue, customerFollow }: CustomerListEntry): CustomerRow {
  const [picture, name = '', phone = ''] = (customerValue ?? '').split(',')
  const followers = (customerFollow || []).map(({ userName }) => userName).join('、')
  return { id: customerId, name, phone, avatar: pictureOf(picture), followers }
}

/** One page of the customers in a folder, with the folders below it; the top level for the empty text. */
export async function customers(page: number, pid: Id, condition: string) {
  const { com_Id: comid, user_id: userId } = user()
  const { rows, pages, whole } = await level(page, { pid, flag: 1, comid, condition, userId })
  return { rows: rows?.map(toRow), pages, folders: whole.result?.supplierClass ?? [] }
}

interface FolderFields {
  name: string
  code?: string
}
export const addFolder = (pid: Id, { name, code = '' }: FolderFields) =>
  ask('addCustomerClass', { supplierClassName: name, pid, comid: user().com_Id, userId: user().user_id, code })
export const renameFolder = (pid: Id, id: Id, { name, code = '' }: FolderFields) =>
  ask('kehusupplierClassUpdate', { supplierClassName: name, supplierClassId: id, flag: 0, pid, code })
export const removeFolder = (pid: Id, { id, name, code }: CustomerClassFolder) =>
  ask('kehusupplierClassUpdate', { supplierClassName: name, supplierClassId: id, flag: 1, pid, code })

// Models

export const models = async () =>
  (await ask('selectCustomerModelList', { comid: user().com_Id }))?.map(({ id, NAME: name }) => ({ id, name })) ?? []

export async function model(modelId: Id) {
  const answer = await ask('selectCustomerModelDetial', { modelId }, { missing: '该客户模板已删除' })
  const on = new Set(Array.from(answer?.customerFunction || [], Number))
  return {
    name: answer?.customerModel?.[0]?.NAME ?? '',
    fields: answer?.customerList ?? [],
    sections: sections((place) => on.has(place)),
  }
}

export const fieldOptions = async (modelFileId: Id) =>
  (await ask('selectCustomerFiledContentForId', { modelFileId })) ?? []

/** A model as its editor holds it, with the options of its choices. */
export async function editedModel(modelId: Id): Promise<ModelEditorState> {
  const { name, fields, sections } = await model(modelId)
  const attribute = async ({ id, num, name, type, required, filedList }: CustomerModelField) => ({
    id,
    num: String(num),
    name,
    type: Number(type),
    mustwrite: required === 'true',
    checked: 1 as const,
    chooseList: takesOptions(type)
      ? (await fieldOptions(id)).map((option, place) => ({ ...option, index: place + 1 }))
      : Number(type) === 3
        ? [{ index: 1, name: filedList || dateFormats[0] }]
        : [],
  })
  const own = fields.filter(({ flag }) => String(flag) !== '0')
  return { modelname: name, kehuxinxiList: await Promise.all(own.map(attribute)), moreList: sections }
}

/** Sends only the attributes that were made or changed, and the ids of those that were taken out. */
export function saveModel(
  { modelname, kehuxinxiList, moreList }: ModelEditorState,
  modelId?: Id,
  removed: readonly Id[] = [],
): Promise<object> {
  const changed = kehuxinxiList.filter(({ checked }) => checked === 2)
  const sent = {
    modelName: modelname,
    filedList: JSON.stringify(changed.map((attribute) => ({ ...attribute, needup: true }))),
    functionList: moreList.flatMap(({ checked }, place) => (checked ? place : [])).join(),
    userId: user().user_id,
    comid: user().com_Id,
  }
  return modelId
    ? ask('updatCustomerModel', { ...sent, modelId, deleFiledId: removed.join() })
    : ask('addCustomerModel', sent)
}

// A customer

export const customer = (customerId: Id) =>
  ask('selectCustomerDetialForId', { customerId }, { missing: '该客户已删除' })

/** What the form of a new customer begins with, and who enters them. */
export async function newCustomer(modelid: Id) {
  const { fields, sections } = await model(modelid)
  return { form: { modelList: freshFields(fields), moreList: sections }, creator: user().user_name }
}

/** A stored customer for the form, and who entered them. */
export async function editedCustomer(id: Id) {
  const stored = await customer(id)
  const form = storedForm(stored, (await model(stored.modelId)).fields)
  return { form, creator: stored.customerRelationList?.[0]?.creName }
}

const idsOf = (list: readonly { id: Id }[]) => list.map(({ id }) => id).join()

export function saveCustomer(form: CustomerFormState): Promise<object> {
  const creId = user().user_id
  const sent = {
    data: valueText(form.imgUrl || defaultPicture, form.modelList),
    folowUserIds: idsOf(form.genjinList),
    customerArray: idsOf(form.companyList),
    customerRelation: JSON.stringify([
      { relation: form.customerelationUserName, creId, relationUserId: idsOf(form.guanlianpeopelList) },
    ]),
    projectIds: idsOf(form.check_user_list),
    customerModelId: form.modelid,
    // Opened from the top level, a customer stays in its folder.
    customerClassId: form.deptid || undefined,
  }
  return form.customdetailid
    ? ask('updateCustomerMessage', { ...sent, id: form.customdetailid, deleted: 0 })
    : ask('addCustomerForModel', { ...sent, creId })
}

export const companies = async () => (await ask('selectCustomerCompanyList', { comid: user().com_Id })) ?? []
export const addCompany = (name: string, position: string, num: string) =>
  ask('addCustomerCompany', { comid: user().com_Id, name, position, num })

/** What the card shows: what every customer has, in words, and what was written about the contact. */
export async function card(customerId: Id) {
  const answer = await ask('selectCustomerMessage', { customerId }, { missing: '该客户已删除' })
  const [picture, name, phone, need, source, level] = answer?.customerMessage ?? []
  return {
    avatar: pictureOf(picture?.value),
    name: name?.value,
    phone: phone?.value,
    need: need?.value,
    source: source?.value,
    level: (level?.customerFileValue || [])[0]?.name,
    followers: answer?.customerFollowUser?.[0]?.names,
    records: answer?.customerFollowList ?? [],
  }
}

// What was written about the contact with a customer

const creId = () => user().user_id

export const addRecord = (customerId: Id, content: string) =>
  ask('addCustomerFllow', { content, creId: creId(), customerId }, { accept: onlyZero })
export const changeRecord = (customerId: Id, id: Id, content: string, deleted: 0 | 1 = 0) =>
  ask('updateCustomerFllow', { content, creId: creId(), customerId, deleted, id }, deleted ? {} : { accept: onlyZero })

export const comments = async (followId: Id) => (await ask('selectCustomerFollowDiscussList', { followId })) ?? []
export const addComment = (followId: Id, content: string) =>
  ask('addCustomerFllowDiscuss', { followId, content, discussId: creId() }, { accept: onlyZero })
export const removeComment = (followId: Id, id: Id) =>
  ask('updateCustomerFllowDiscuss', { followId, content: '', discussId: creId(), id, deleted: 1 }, { accept: onlyZero })
