/*
 * Follows a customer through changes of the model that describes it, then checks who is refused.
 * Values are sent as one text, parted by commas in the order of the model's attributes, so a
 * changed model must keep old values with their attributes and refuse forms that no longer fit.
 * The helpers build a model, and read options and values back by name through the same endpoints
 * that the app asks.
 */
import { expect, it } from 'vitest'
import type { CustomerFieldValue, FieldOption } from '../../src/pages/application/crm/customer/types.ts'
import { ask } from '../core/index.ts'
import { customers, customerModels } from '../registers/customers.ts'
import './accounts.ts'
import './customers.ts'

/**
 * As the tests below show, the first may edit models, the second may add customers but not models
 * or folders, and the third may not even add customers.
 */
const [zhou, lin, intern] = [2, 3, 8]
const comid = 100001
const option = (name: string, index: number) => ({ index, name })
/**
 * `num` is the attribute's place in the model. This one is chosen from options, while type 1 below
 * holds plain text.
 */
const goods = { num: 7, name: '品类', type: 5, mustwrite: false, chooseList: ['布草', '餐具', '家具'].map(option) }
/**
 * Called without attributes it sends an empty list, which leaves the existing ones as they are.
 */
const fields = (...filedList: object[]) => ({
  modelName: '展会客户',
  functionList: '',
  userId: zhou,
  comid,
  filedList: JSON.stringify(filedList),
})
const relation = (creId: number) => JSON.stringify([{ relation: '', creId, relationUserId: '' }])
const options = async (modelFileId: number): Promise<FieldOption[]> =>
  (await ask('selectCustomerFiledContentForId', { modelFileId })).result

/**
 * The attribute with `num` 6 is sent after the one with 7, so the order has to come from `num`.
 * The ids by name include attributes that each model has without being sent.
 */
async function newModel(): Promise<{ modelId: number; ids: Record<string, number> }> {
  await ask('addCustomerModel', fields(goods, { ...goods, num: 6, name: '摊位', type: 1, chooseList: [] }))
  const modelId = customerModels.where().at(-1)!.id
  const { customerList } = (await ask('selectCustomerModelDetial', { modelId })).result
  return { modelId, ids: Object.fromEntries(customerList.map((one: FieldOption) => [one.name, one.id])) }
}

/**
 * Plain values are taken as they are; chosen options are joined by their names.
 */
async function valuesOf(customerId: number): Promise<Record<string, string>> {
  const { customerMessage } = (await ask('selectCustomerDetialForId', { customerId })).result
  return Object.fromEntries(
    customerMessage.map(({ name, value, customerFileValue }: CustomerFieldValue) => [
      name,
      value || (customerFileValue || []).map((chosen) => chosen.name).join(),
    ]),
  )
}

it('keeps the values of customers with their attributes while the model changes', async () => {
  const { modelId, ids } = await newModel()
  const [level] = await options(ids['客户级别']!)
  const [linen, dishes] = await options(ids['品类']!)
  // Eight values for eight attributes. The level is an option's id, and several chosen options
  // stand in brackets, parted by "|".
  const data = `a.png,顾青,139,${level!.id},要样品,展会,B12,[${linen!.id}|${dishes!.id}]`
  const sent = { data, customerModelId: modelId, customerClassId: 3, customerRelation: relation(lin) }
  expect((await ask('addCustomerForModel', { ...sent, creId: lin })).ret).toBe(0)
  const { id } = customers.where().at(-1)!

  // Renamed, one option renamed and one taken out; another attribute comes between the two.
  const changed = { ...goods, id: ids['品类'], name: '采购品类', num: 8, chooseList: [{ ...linen, name: '床品' }] }
  // Without an id it is a new attribute; it takes place 7, and the renamed one moves to 8.
  const between = { ...goods, num: 7, name: '城市', type: 1, chooseList: [] }
  await ask('updatCustomerModel', { ...fields(changed, between), modelId, deleFiledId: '' })
  // The new name of the option reaches the customer, and the one taken out stays with those who
  // had chosen it.
  expect(await valuesOf(id)).toEqual({
    头像: 'a.png',
    姓名: '顾青',
    电话: '139',
    客户级别: level!.name,
    客户意向: '要样品',
    客户来源: '展会',
    摊位: 'B12',
    城市: '',
    采购品类: '床品,餐具',
  })
  expect((await options(ids['品类']!)).map(({ name }) => name)).toEqual(['床品'])

  // A form that was opened before the change would put its values into the wrong places.
  const update = { ...sent, customerClassId: undefined, id, deleted: 0 }
  // Still eight values, while the model now has nine attributes.
  expect((await ask('updateCustomerMessage', update)).ret).toBe(-1)
  // Putting the city after the changed booth makes nine values again.
  await ask('updateCustomerMessage', { ...update, data: data.replace('B12,', 'B14,杭州,') })
  expect(await valuesOf(id)).toMatchObject({ 摊位: 'B14', 城市: '杭州', 采购品类: '床品,餐具' })
  // The folder wasn't sent with the update, so the customer stays in it.
  expect(customers.get(id)!.classId).toBe(3)

  // The booth can be removed, but the name stays although its removal is asked for too.
  await ask('updatCustomerModel', { ...fields(), modelId, deleFiledId: `${ids['摊位']},${ids['姓名']}` })
  // `toMatchObject` ignores additional keys, so the missing booth needs a check of its own.
  expect(Object.keys(await valuesOf(id))).toEqual(expect.not.arrayContaining(['摊位']))
  expect(await valuesOf(id)).toMatchObject({ 姓名: '顾青', 城市: '杭州' })
})

it('refuses those who have no right, and keeps folders that are in use', async () => {
  const { modelId } = await newModel()
  const mine = { data: '', customerModelId: modelId, customerRelation: relation(intern), creId: intern }
  expect((await ask('addCustomerForModel', mine)).ret).toBe(-1)
  expect((await ask('addCustomerModel', { ...fields(), userId: lin })).ret).toBe(-1)
  const folder = { supplierClassName: '展会', pid: 0, comid, code: '9' }
  expect((await ask('addCustomerClass', { ...folder, userId: lin })).ret).toBe(-1)
  const { customerList, supplierClass } = (await ask('customerRelationList', { comid, pid: '' })).result
  expect(customerList).toHaveLength(10)
  for (const { id } of supplierClass)
    expect((await ask('kehusupplierClassUpdate', { ...folder, supplierClassId: id, flag: 1 })).ret).toBe(-1)
})
