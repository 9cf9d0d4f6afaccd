import {
  type AttributeType,
  dateFormats,
  fixedAttributes,
} from '../../src/pages/application/crm/customer/parts/attributes.ts'
import { records, seedOnce, type Stored } from '../core/index.ts'
import { dayFromNow, stamp } from '../core/times.ts'
import { classes } from './classes.ts'
import { findProjects } from './projects.ts'
import { seedCompanies, seedCustomers } from './customerSeeds.ts'

/** Which attributes the customers of a kind have; a company makes its own. */
interface CustomerModel {
  comId: number
  name: string
  /** Positions of the form's sections that are on. */
  sections: number[]
}

export interface Attribute {
  modelId: number
  /** 0 the picture, 1 to 5 what every model has, above 5 the company's own. */
  num: number
  name: string
  type: AttributeType
  required: boolean
  /** Of a date. */
  format: string
}

/** An option of a choice. Who has chosen one that has been taken out since keeps it. */
interface AttributeOption {
  attributeId: number
  /** Its place among the others, from 0. */
  place: number
  name: string
  gone: boolean
}

/** A text, or the ids of the chosen options. */
type Value = string | number[]

export interface Customer {
  comId: number
  /** Its folder; 0 for none. */
  classId: number
  modelId: number
  /** By the id of the attribute: models change while customers exist. */
  values: Record<number, Value>
  /** Ids of the colleagues who look after the customer. */
  followers: number[]
  /** The company that the customer works for; 0 for none. */
  companyId: number
  /** Who connects the customer with the company: somebody outside, and colleagues. */
  relation: string
  related: number[]
  /** Projects that serve as examples. */
  projectIds: number[]
  creId: number
  creTime: string
}

export interface CustomerCompany {
  comid: number
  name: string
  num: string
  position: string
}

export const customerModels = records<CustomerModel>('customerModels')
export const attributes = records<Attribute>('customerAttributes')
const attributeOptions = records<AttributeOption>('customerOptions')
export const customerCompanies = records<CustomerCompany>('customerCompanies')
export const customers = records<Customer>('customers')
/** The right to write them. */
export const writeCustomers = 'CDBH00012001'
export const customerClasses = classes('customerClasses', (id) => customers.count({ classId: id }) > 0)

/** The attributes of a model in their order, the picture first. */
export const attributesOf = (modelId: number): Stored<Attribute>[] =>
  attributes.where({ modelId }).toSorted((one, other) => one.num - other.num)

/** What can be chosen of a choice today. */
export const optionsOf = (attributeId: number): Stored<AttributeOption>[] =>
  attributeOptions.where({ attributeId, gone: false }).toSorted((one, other) => one.place - other.place)

/** What a customer has under an attribute, whose type may have been another when it was filled in. */
export function valueOf(customer: Customer, { id, type }: Stored<Attribute>) {
  const value = customer.values[id] ?? ''
  const chosen = typeof value === 'string' ? [] : value.flatMap((option) => attributeOptions.get(option) ?? [])
  if (type > 3) return { value: '', options: chosen.map(({ id, name }) => ({ id, name })) }
  return { value: typeof value === 'string' ? value : chosen.map(({ name }) => name).join('，'), options: [] }
}

/** What every customer has, by whichever model, for lists and for other areas. */
export function customerFacts(customer: Stored<Customer>) {
  const fixed = attributesOf(customer.modelId).filter(({ num }) => num <= fixedAttributes.length)
  const [avatar = '', name = '', phone = '', level = '', intention = '', source = ''] = fixed.map((attribute) => {
    const { value, options } = valueOf(customer, attribute)
    return value || options.map((option) => option.name).join()
  })
  return { id: customer.id, avatar, name, phone, level, intention, source }
}

/** Customers whose name or phone number holds the searched text, the newest first; in one folder, or in all for 0. */
export function findCustomers(comId: number, condition = '', classId = 0): Stored<Customer>[] {
  const searched = condition.trim()
  const fits = (customer: Stored<Customer>) => {
    const { name, phone } = customerFacts(customer)
    return name.includes(searched) || phone.includes(searched)
  }
  return customers
    .where((customer) => customer.comId === comId && (!classId || customer.classId === classId))
    .filter((customer) => !searched || fits(customer))
    .toReversed()
}

/** An attribute as a model's editor sends it; a known one comes with its id, and its options with theirs. */
export interface AttributeDraft extends Omit<Attribute, 'modelId'> {
  id?: number
  options: readonly { id?: number; name: string }[]
}

export function saveAttribute(modelId: number, { id, options, ...fields }: AttributeDraft): void {
  const known = attributes.find((attribute) => attribute.id === id && attribute.modelId === modelId)
  const attribute = known ? attributes.patch(known.id, fields) : attributes.add({ ...fields, modelId })
  const before = attributeOptions.where({ attributeId: attribute.id })
  for (const option of before) attributeOptions.patch(option.id, { gone: true })
  options.forEach(({ id, name }, place) => {
    const same = before.find((option) => (id ? option.id === id : option.name === name))
    if (same) attributeOptions.patch(same.id, { name, place, gone: false })
    else attributeOptions.add({ attributeId: attribute.id, name, place, gone: false })
  })
}

export function addModel(
  comId: number,
  name: string,
  sections: number[],
  own: readonly AttributeDraft[],
): Stored<CustomerModel> {
  const model = customerModels.add({ comId, name, sections })
  const fixed = fixedAttributes.map(({ options = [], ...attribute }) => ({
    ...attribute,
    format: '',
    options: options.map((option) => ({ name: option })),
  }))
  const picture: AttributeDraft = { num: 0, name: '头像', type: 1, required: false, format: '', options: [] }
  for (const attribute of [picture, ...fixed, ...own]) saveAttribute(model.id, attribute)
  return model
}

/**
 * The values of a customer from the text that the form sends: one piece for each attribute by its place, of a choice the
 * option's id, of several "[3|9]". Nothing where the model has changed since the form was opened.
 */
export function readValues(modelId: number, data: string): Record<number, Value> | undefined {
  const all = attributesOf(modelId)
  const pieces = data.split(',')
  if (pieces.length !== all.length) return undefined
  return Object.fromEntries(
    all.map(({ id, type }, place) => {
      const piece = pieces[place]!
      const ids = (piece.match(/\d+/g) ?? []).map(Number)
      return [id, type > 3 ? ids : piece]
    }),
  )
}

export function addCustomer(comId: number, modelId: number, values: Partial<Customer>): Stored<Customer> {
  const empty = { classId: 0, values: {}, followers: [], companyId: 0, relation: '', related: [], projectIds: [] }
  return customers.add({ ...empty, creId: 0, creTime: stamp(), ...values, comId, modelId })
}

seedOnce('customers', () => {
  const [yuanshan, qinghe] = [100001, 100002]
  const folders = customerClasses.plant(yuanshan, {
    酒店: { 华东酒店: {}, 华南酒店: {} },
    养老与医疗: {},
    餐饮连锁: {},
    仓储物流: {},
    经销商: {},
  })
  const own = (num: number, name: string, type: AttributeType, options: string[] = [], format = '') => ({
    num,
    name,
    type,
    required: false,
    format,
    options: options.map((option) => ({ name: option })),
  })
  const model = addModel(
    yuanshan,
    '企业客户',
    [0, 1, 2],
    [
      own(6, '采购品类', 5, ['货架与托盘', '布草', '餐具', '办公家具']),
      own(7, '结算方式', 4, ['款到发货', '月结30天', '月结60天']),
      own(8, '下次拜访', 3, [], dateFormats[1]),
      own(9, '年采购额（万元）', 2),
    ],
  ).id
  addModel(yuanshan, '零散客户', [], [])
  for (const [name, num, position] of seedCompanies) customerCompanies.add({ comid: yuanshan, name, num, position })
  const companyOf = (name: string) => (name && customerCompanies.find((one) => one.name.startsWith(name))?.id) || 0
  const [avatar, name, phone, level, intention, source, goods, payment, visit, volume] = attributesOf(model)
  const chosen = (attribute: Stored<Attribute> | undefined, places: number[]) =>
    optionsOf(attribute!.id).flatMap(({ id, place }) => (places.includes(place) ? id : []))
  seedCustomers.forEach((one, index) => {
    addCustomer(yuanshan, model, {
      classId: folders[one.folder]!,
      followers: one.followers,
      companyId: companyOf(one.company),
      relation: one.relation,
      related: one.relation ? one.followers.slice(0, 1) : [],
      projectIds: one.project ? findProjects(yuanshan, one.project).map(({ id }) => id) : [],
      creId: one.followers[0]!,
      creTime: `${dayFromNow(index * 3 - 200)} 09:${10 + index}:00`,
      values: {
        [avatar!.id]: '',
        [name!.id]: one.name,
        [phone!.id]: one.phone,
        [level!.id]: chosen(level, [index % 6]),
        [intention!.id]: one.intention,
        [source!.id]: ['展会', '老客户介绍', '网络询价', ''][index % 4]!,
        [goods!.id]: chosen(goods, one.goods),
        [payment!.id]: chosen(payment, [index % 3]),
        [visit!.id]: index % 3 ? '' : `${dayFromNow(2 + index)} 14:30`,
        [volume!.id]: index % 2 ? String(12 + index * 3.5) : '',
      },
    })
  })
  addModel(qinghe, '设计客户', [0], [])
})
