import { currentUser } from '@/pages/service/currentUser'
import { pagedEndpoint } from '@/pages/service/pagedEndpoint'
import { type Id, sameId } from '@/pages/service/people'
import type { RecordStore } from '@/pages/service/recordForm'
import { ask, onlyZero, Refusal } from '@/pages/service/request'
import type { Addition } from '@/pages/service/storeOnce'
import { dateFormats, defaultPicture, pictureOf, takesOptions } from './parts/attributes'
import { freshFields, inPlace, nameIn, sections, sendable, storedForm, valueText } from './parts/customerForm'
import type {
  CustomerClassFolder,
  CustomerCompanyRecord,
  CustomerFollowRecord,
  CustomerFormField,
  CustomerFormState,
  CustomerListEntry,
  CustomerModelField,
  FollowUpComment,
  ModelEditorState,
} from './types'

const user = () => currentUser()
const idsOf = (list: readonly { id: Id }[]) => list.map(({ id }) => id).join()

// Folders and their customers

const level = pagedEndpoint('customerRelationList', {
  page: 'pageCurrent',
  pages: 'result.page.pages',
  rows: 'result.customerList',
})

export interface CustomerRow {
  id: Id
  name: string
  phone: string
  avatar: string
  followers: string
}

function toRow({ customerId, customerValue, customerFollow }: CustomerListEntry): CustomerRow {
  const [picture, name = '', phone = ''] = (customerValue ?? '').split(',')
  const followers = (customerFollow ?? []).map(({ userName }) => userName).join('、')
  return { id: customerId, name, phone, avatar: pictureOf(picture), followers }
}

/** One page of the customers in a folder, with the folders below it; the top level for the empty text. */
export async function customers(page: number, pid: Id, name: string) {
  const { com_Id: comid, user_id: userId } = user()
  const { rows, pages, whole } = await level(page, { pid, flag: 1, comid, condition: sendable(name), userId })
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
export const removeFolder = (pid: Id, { id, name, code = '' }: CustomerClassFolder) =>
  ask('kehusupplierClassUpdate', { supplierClassName: name, supplierClassId: id, flag: 1, pid, code })

// Models

export const models = async () =>
  (await ask('selectCustomerModelList', { comid: user().com_Id }))?.map(({ id, NAME: name }) => ({ id, name })) ?? []

export async function model(modelId: Id) {
  const answer = await ask('selectCustomerModelDetial', { modelId }, { missing: '该客户模板已删除' })
  const on = new Set(Array.from(answer?.customerFunction ?? [], Number))
  return {
    name: answer?.customerModel?.[0]?.NAME ?? '',
    fields: answer?.customerList ?? [],
    sections: sections((place) => on.has(place)),
  }
}

export const fieldOptions = async (modelFileId: Id) =>
  (await ask('selectCustomerFiledContentForId', { modelFileId })) ?? []

/** A model as its editor holds it, with the options of its choices. */
async function editedModel(modelId: Id): Promise<Required<ModelEditorState>> {
  const { name, fields, sections } = await model(modelId)
  // All others are those that every model has.
  const own = fields.filter(({ flag }) => String(flag) !== '0')
  const attribute = async ({ id, num, name, type, required, filedList }: CustomerModelField) => ({
    id,
    num: String(num),
    name,
    type: Number(type),
    mustwrite: required === 'true',
    chooseList: takesOptions(type)
      ? (await fieldOptions(id)).map(({ id, name }) => ({ id, name: name ?? '' }))
      : Number(type) === 3
        ? [{ name: filedList || dateFormats[0] }]
        : [],
  })
  return {
    modelname: name,
    kehuxinxiList: await Promise.all(own.map(attribute)),
    storedIds: own.map(({ id }) => id),
    moreList: sections,
  }
}

/**
 * Only the attributes that were made or changed are sent, their options by their places. A date brings the chosen one of
 * both formats.
 */
const modelSent = ({ modelname, kehuxinxiList, moreList }: ModelEditorState) => ({
  modelName: modelname,
  filedList: JSON.stringify(
    kehuxinxiList
      .filter(({ id, checked }) => !id || checked === 2)
      .map((attribute) => ({
        ...attribute,
        chooseList: attribute.chooseList.map((option, place) =>
          attribute.type === 3
            ? { ...option, index: option.name === dateFormats[0] ? 1 : 2, checked: true }
            : { ...option, index: place + 1 },
        ),
        checked: 2,
        needup: true,
      })),
  ),
  functionList: moreList.flatMap(({ checked }, place) => (checked ? place : [])).join(),
  userId: user().user_id,
  comid: user().com_Id,
})

export const modelStore: RecordStore<ModelEditorState, { id: Id }> = {
  async read(modelId) {
    if (!(await models()).some(({ id }) => sameId(id, modelId))) throw new Refusal('该客户模板不存在')
    return editedModel(modelId)
  },
  add: (form) => ask('addCustomerModel', modelSent(form)),
  change(modelId, form) {
    const removed =
      form.storedIds?.filter((id) => !form.kehuxinxiList.some((attribute) => sameId(attribute.id ?? '', id))) ?? []
    return ask('updatCustomerModel', { ...modelSent(form), modelId, deleFiledId: removed.join() })
  },
  listed: { rows: models, shows: ({ id }) => editedModel(id) },
}

// A customer

export const customer = (customerId: Id) =>
  ask('selectCustomerDetialForId', { customerId }, { missing: '该客户已删除' })

/** What the form of a new customer begins with. */
export async function newCustomer(modelid: Id) {
  const { fields, sections } = await model(modelid)
  return { modelList: freshFields(fields), moreList: sections }
}

/** A stored customer for the form, and who entered them. */
async function editedCustomer(id: Id) {
  const stored = await customer(id)
  const form = storedForm(stored, (await model(stored.modelId)).fields)
  return { ...form, creator: stored.customerRelationList?.[0]?.creName }
}

/** `fields` are those of the model as it is by now. */
const customerSent = (form: CustomerFormState, fields: readonly CustomerFormField[], folder: Id) => ({
  data: valueText(form.imgUrl || defaultPicture, inPlace(form.modelList, fields)),
  folowUserIds: idsOf(form.genjinList),
  // Where a colleague has chosen another one meanwhile, the user's own stands last.
  customerArray: idsOf(form.companyList.slice(-1)),
  customerRelation: JSON.stringify([
    {
      relation: form.customerelationUserName,
      creId: user().user_id,
      relationUserId: idsOf(form.guanlianpeopelList),
    },
  ]),
  projectIds: idsOf(form.check_user_list),
  customerModelId: form.modelid,
  // Opened from the top level, a customer stays in its folder.
  ...(folder && { customerClassId: folder }),
})

/** The customers of a folder, which their records don't name. */
export const customerStore = (
  folder: Id,
): RecordStore<CustomerFormState, CustomerRow, Awaited<ReturnType<typeof editedCustomer>>> => ({
  read: editedCustomer,
  async add(form) {
    const { modelList } = await newCustomer(form.modelid)
    return ask('addCustomerForModel', { ...customerSent(form, modelList, folder), creId: user().user_id })
  },
  async change(id, form) {
    const { modelList } = storedForm(await customer(id), [])
    return ask('updateCustomerMessage', { ...customerSent(form, modelList, folder), id, deleted: 0 })
  },
  listed: {
    rows: ({ modelList }) => customers(0, folder, nameIn(modelList)),
    async shows({ id }) {
      const { check_user_list, ...stored } = await editedCustomer(id)
      // Prices of projects aren't stored with a customer, and sections only by what they hold.
      return { ...stored, moreList: undefined, check_user_list: check_user_list.map(({ id }) => ({ id }) as never) }
    },
  },
})

export const companies = async () => (await ask('selectCustomerCompanyList', { comid: user().com_Id })) ?? []
export const companyStore: Addition<Pick<CustomerCompanyRecord, 'name' | 'position' | 'num'>, CustomerCompanyRecord> = {
  add: (fields) => ask('addCustomerCompany', { comid: user().com_Id, ...fields }),
  listed: { rows: companies, shows: (company) => company },
}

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

interface Written {
  content: string
}
const ownName = () => user().user_name

export const recordStore = (customerId: Id): RecordStore<Written, CustomerFollowRecord> => ({
  read: async (id) => (await card(customerId)).records.find((record) => sameId(record.id, id)),
  add: ({ content }) => ask('addCustomerFllow', { content, creId: creId(), customerId }, { accept: onlyZero }),
  change: (id, { content }) =>
    ask('updateCustomerFllow', { content, creId: creId(), customerId, deleted: 0, id }, { accept: onlyZero }),
  listed: {
    rows: async () => (await card(customerId)).records.filter(({ NAME }) => NAME === ownName()),
    shows: (record) => record,
  },
})
export const removeRecord = (customerId: Id, { id, content }: CustomerFollowRecord) =>
  ask('updateCustomerFllow', { content, creId: creId(), customerId, deleted: 1, id })

export const comments = async (followId: Id) => (await ask('selectCustomerFollowDiscussList', { followId })) ?? []
export const commentStore = (followId: Id): Addition<Written, FollowUpComment> => ({
  add: ({ content }) => ask('addCustomerFllowDiscuss', { followId, content, discussId: creId() }, { accept: onlyZero }),
  listed: {
    rows: async () => (await comments(followId)).filter(({ userName }) => userName === ownName()),
    shows: (comment) => comment,
  },
})
export const removeComment = (followId: Id, id: Id) =>
  ask('updateCustomerFllowDiscuss', { followId, content: '', discussId: creId(), id, deleted: 1 }, { accept: onlyZero })
