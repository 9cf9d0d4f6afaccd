import type { AttributeType } from '../../src/pages/application/crm/customer/parts/attributes.ts'
import type { CustomerFieldValue } from '../../src/pages/application/crm/customer/types.ts'
import { listIn } from '../../src/pages/service/texts.ts'
import {
  type Call,
  endpoint,
  gone,
  hasRight,
  menuEntry,
  ok,
  onLeaving,
  ownRecord,
  pageOf,
  people,
  type Person,
  personOf,
  reactions,
  records,
  refuse,
  seedOnce,
  type Stored,
  transaction,
} from '../core/index.ts'
import { dayFromNow, stamp } from '../core/times.ts'
import {
  addCustomer,
  addModel,
  type Attribute,
  type AttributeDraft,
  attributes,
  attributesOf,
  type Customer,
  customerClasses,
  customerCompanies,
  customerModels,
  customers,
  findCustomers,
  optionsOf,
  readValues,
  saveAttribute,
  valueOf,
  writeCustomers,
} from '../registers/customers.ts'
import { projects } from '../registers/projects.ts'

const keepClasses = 'CDBH00012002'
menuEntry('customers', {
  name: '客户管理',
  icon: 'contact',
  requestAddr: '/pages/application/crm/customer/customer',
  rights: { [writeCustomers]: ['admin', 'leader', 'staff'], [keepClasses]: ['admin', 'leader'] },
})

function demand(userId: string, right: string): Stored<Person> {
  const person = personOf(userId)
  return hasRight(person, right) ? person : refuse('您没有权限，请联系管理员')
}
const customerOf = (id: string): Stored<Customer> => customers.get(id) ?? gone('该客户不存在')
const namesOf = (ids: readonly number[]) => ids.flatMap((id) => people.get(id)?.name ?? [])

// Folders and their customers

endpoint('customerRelationList', (call) => {
  const comId = call.number('comid')
  const folder = call.number('pid')
  // The top level shows the customers of all folders.
  const { rows, pages } = pageOf(findCustomers(comId, call.text('condition'), folder), call.number('pageCurrent'))
  return ok({
    supplierClass: customerClasses.below(comId, folder),
    customerList: rows.map((customer) => ({
      customerId: customer.id,
      customerValue: call.withAddresses(valueText(customer)),
      customerFollow: namesOf(customer.followers).map((userName) => ({ userName })),
    })),
    page: { pages },
  })
})

/** All values in the order of the model, as the form once sent them. */
const valueText = (customer: Stored<Customer>) =>
  attributesOf(customer.modelId)
    .map((attribute) => {
      const { value, options } = valueOf(customer, attribute)
      const ids = options.map(({ id }) => id)
      return attribute.type === 5 && ids.length ? `[${ids.join('|')}]` : value || ids.join()
    })
    .join()

endpoint('addCustomerClass', (call) => {
  demand(call.text('userId'), keepClasses)
  customerClasses.add(call)
  return ok()
})
endpoint('kehusupplierClassUpdate', (call) => {
  customerClasses.change(call)
  return ok()
})

// Models

endpoint('selectCustomerModelList', (call) =>
  ok(customerModels.where({ comId: call.number('comid') }).map(({ id, name }) => ({ id, NAME: name }))),
)

endpoint('selectCustomerModelDetial', (call) => {
  const model = customerModels.get(call.text('modelId')) ?? gone('该客户模板不存在')
  return ok({
    customerModel: [{ NAME: model.name }],
    customerList: attributesOf(model.id).map(({ id, num, name, type, required, format }) => {
      return { id, num, name, type, required: String(required), flag: num > 5 ? '1' : '0', filedList: format }
    }),
    customerFunction: model.sections,
  })
})

endpoint('selectCustomerFiledContentForId', (call) =>
  ok(optionsOf(call.number('modelFileId')).map(({ id, name }) => ({ id, name }))),
)

interface SentAttribute {
  id?: number | string
  num: number | string
  name: string
  type: number | string
  mustwrite: boolean
  /** `checked` marks the format of a date. */
  chooseList?: { id?: number | string; name: string; checked?: boolean }[]
}

const ownAttributes = (call: Call<'filedList'>): AttributeDraft[] =>
  (listIn<SentAttribute>(call.text('filedList')) ?? []).map(({ id, num, name, type, mustwrite, chooseList = [] }) => {
    const isDate = Number(type) === 3
    if (!(Number(num) > 5) || !name) refuse('客户属性不完整')
    return {
      ...(id && { id: Number(id) }),
      num: Number(num),
      name,
      type: Number(type) as AttributeType,
      required: Boolean(mustwrite),
      format: (isDate && chooseList.find(({ checked }) => checked)?.name) || '',
      options: isDate ? [] : chooseList.map(({ id, name }) => ({ name, ...(id && { id: Number(id) }) })),
    }
  })

endpoint('addCustomerModel', (call) => {
  demand(call.text('userId'), keepClasses)
  const name = call.text('modelName') || refuse('请输入模板名称')
  transaction(() => addModel(call.number('comid'), name, call.list('functionList').map(Number), ownAttributes(call)))
  return ok()
})

endpoint('updatCustomerModel', (call) => {
  const keeper = demand(call.text('userId'), keepClasses)
  const { id } = ownRecord(customerModels.get(call.text('modelId')), keeper, '该客户模板不存在')
  const name = call.text('modelName') || refuse('请输入模板名称')
  transaction(() => {
    customerModels.patch(id, { name, sections: call.list('functionList').map(Number) })
    for (const attribute of ownAttributes(call)) saveAttribute(id, attribute)
    const removed = call.list('deleFiledId').map(Number)
    attributes.removeWhere((one) => one.modelId === id && one.num > 5 && removed.includes(one.id))
  })
  return ok()
})

// Customers

const fieldOf =
  (call: Call, customer: Customer) =>
  (attribute: Stored<Attribute>): CustomerFieldValue => {
    const { value, options } = valueOf(customer, attribute)
    const { id, num, name, type, required } = attribute
    return {
      num,
      filedId: id,
      name,
      type,
      required: String(required),
      value: call.withAddresses(value),
      customerFileValue: options,
    }
  }

endpoint('selectCustomerDetialForId', (call) => {
  const customer = customerOf(call.text('customerId'))
  const { modelId, followers, companyId, relation, related, projectIds, creId } = customer
  const relates = relation || related.length || customerModels.get(modelId)?.sections.includes(1)
  return ok({
    modelId,
    customerMessage: attributesOf(modelId).map(fieldOf(call, customer)),
    customerUserList: followers
      .flatMap((id) => people.get(id) ?? [])
      .map(({ id, name, avatar }) => ({ followId: id, userName: name, avatar })),
    customerCompanyList: companyId ? [customerCompanies.get(companyId)!] : [],
    customerRelationList: relates
      ? [
          {
            relation,
            concatUser: namesOf(related).join(),
            concatUserId: related.join(),
            creName: people.get(creId)?.name ?? '',
          },
        ]
      : [],
    projectList: projectIds
      .flatMap((id) => projects.get(id) ?? [])
      .map(({ id, projectName, projectRemark, projectCreTime, projectManager, projectSkill }) => ({
        id,
        projectName,
        projectRemark,
        projectCreTime,
        projectManager,
        projectSkill,
      })),
  })
})

type CustomerFields =
  'data' | 'folowUserIds' | 'customerArray' | 'customerRelation' | 'projectIds' | 'customerModelId' | 'customerClassId'

interface SentRelation {
  relation?: string
  relationUserId?: string
  creId?: number | string
}

function sentCustomer(call: Call<CustomerFields>, { comId, modelId }: Pick<Customer, 'comId' | 'modelId'>) {
  const [relation] = listIn<SentRelation>(call.text('customerRelation')) ?? []
  ownRecord({ comId }, demand(String(relation?.creId), writeCustomers), '该客户不存在')
  const values = readValues(modelId, call.text('data')) ?? refuse('客户模板已修改，请重新打开表单')
  const missing = attributesOf(modelId).find(({ id, required }) => required && !values[id]?.length)
  if (missing) refuse(`请输入${missing.name}`)
  return {
    values,
    followers: call.list('folowUserIds').map(Number),
    companyId: call.number('customerArray'),
    relation: relation?.relation ?? '',
    related: (relation?.relationUserId ?? '').split(',').filter(Boolean).map(Number),
    projectIds: call.list('projectIds').map(Number),
    // A customer who was opened from the top level stays in its folder.
    ...(call.has('customerClassId') && { classId: call.number('customerClassId') }),
  }
}

endpoint('addCustomerForModel', (call) => {
  const model = customerModels.get(call.text('customerModelId')) ?? gone('该客户模板不存在')
  const fields = sentCustomer(call, { comId: model.comId, modelId: model.id })
  addCustomer(model.comId, model.id, { ...fields, creId: call.number('creId') })
  return ok()
})
endpoint('updateCustomerMessage', (call) => {
  const customer = customerOf(call.text('id'))
  customers.patch(customer.id, sentCustomer(call, customer))
  return ok()
})

onLeaving((person, successor) => {
  if (!successor) return
  for (const { id, followers } of customers.where((customer) => customer.followers.includes(person.id))) {
    customers.patch(id, {
      followers: [...new Set(followers.map((one) => (one === person.id ? successor.id : one)))],
    })
  }
})

endpoint('selectCustomerCompanyList', (call) => ok(customerCompanies.where({ comid: call.number('comid') })))
endpoint('addCustomerCompany', (call) => {
  const name = call.text('name') || refuse('请填写公司名称')
  customerCompanies.add({ comid: call.number('comid'), name, num: call.text('num'), position: call.text('position') })
  return ok()
})

// What was said to and about them

interface FollowUp {
  customerId: number
  userId: number
  content: string
  time: string
}
const followUps = records<FollowUp>('customerFollowUps')
const discussion = reactions('customerFollowUps')

endpoint('selectCustomerMessage', (call) => {
  const customer = customerOf(call.text('customerId'))
  const all = attributesOf(customer.modelId).map(fieldOf(call, customer))
  return ok({
    // The app reads them by their place.
    customerMessage: [0, 1, 2, 4, 5, 3].flatMap((num) => all.find((field) => field.num === num) ?? []),
    customerFollowList: followUps
      .where({ customerId: customer.id })
      .toReversed()
      .map(({ id, userId, content, time }) => {
        const { name = '', avatar = '' } = people.get(userId) ?? {}
        return { id, content, creTime: time.slice(0, 16), NAME: name, avatar }
      }),
    customerFollowUser: [{ names: namesOf(customer.followers).join('、') }],
  })
})

endpoint('addCustomerFllow', (call) => {
  const content = call.text('content') || refuse('请输入跟进记录')
  const author = personOf(call.text('creId'))
  const { id: customerId } = ownRecord(customerOf(call.text('customerId')), author, '该客户不存在')
  followUps.add({ customerId, userId: author.id, content, time: stamp() })
  return ok()
})

endpoint('updateCustomerFllow', (call) => {
  const { id, userId } = followUps.get(call.text('id')) ?? gone('该跟进记录已删除')
  if (userId !== call.number('creId')) refuse('只有记录人可以修改或删除跟进记录')
  if (call.number('deleted') === 1) {
    transaction(() => {
      followUps.remove(id)
      discussion.forget(id)
    })
  } else followUps.patch(id, { content: call.text('content') || refuse('请输入跟进记录') })
  return ok()
})

endpoint('selectCustomerFollowDiscussList', (call) =>
  ok(
    discussion.comments(call.text('followId')).map(({ id, content, name, avatar, time }) => {
      return { id, content, userName: name, avatar, creTime: time.slice(0, 16) }
    }),
  ),
)
endpoint('addCustomerFllowDiscuss', (call) => {
  const { id, customerId } = followUps.get(call.text('followId')) ?? gone('该跟进记录已删除')
  const author = personOf(call.text('discussId'))
  ownRecord(customers.get(customerId), author, '该客户不存在')
  discussion.comment(id, author.id, call.text('content'))
  return ok()
})
endpoint('updateCustomerFllowDiscuss', (call) => {
  discussion.removeComment(call.text('id'), call.text('discussId'))
  return ok()
})

seedOnce('customerFollowUps', () => {
  const write = (
    customer: string,
    userId: number,
    days: number,
    content: string,
    comments: [number, string][] = [],
  ) => {
    const [found] = findCustomers(100001, customer)
    const time = `${dayFromNow(-days)} 16:20:00`
    const { id } = followUps.add({ customerId: found!.id, userId, content, time })
    for (const [author, text] of comments) discussion.comment(id, author, text, `${dayFromNow(-days)} 17:05:00`)
  }
  write('许文清', 3, 21, '第一次拜访。院长带着看了两层楼，共一百二十个床位，现有的床用了九年。')
  write('许文清', 2, 9, '送去床和柜的样品各一套，设备科要求补一份护栏的检测报告。', [
    [3, '报告已向厂家要，周三能到。'],
    [2, '收到后先发电子版。'],
  ])
  write('顾云舟', 25, 4, '下季度用量比原计划多一成，浴巾改为加厚款。')
})
