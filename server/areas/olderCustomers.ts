/*
 * Serves the older customer pages by joining two sources: the customer register, which holds name
 * and followers, and a record of its own here for address, states and contacts. Reading falls back
 * on the register where no such record exists; saving writes the name to the register and replaces
 * the record. States and levels are stored as codes and turned into names only when read.
 */
import {
  endpoint,
  gone,
  hasRight,
  ok,
  ownRecord,
  people,
  personOf,
  records,
  refuse,
  seedOnce,
  type Stored,
  transaction,
} from '../core/index.ts'
import {
  attributesOf,
  type Customer,
  customerFacts,
  customers,
  findCustomers,
  writeCustomers,
} from '../registers/customers.ts'

/** What the older customer pages know beside the register, joined as they send it. */
interface OlderFacts {
  customerId: number
  addr: string
  /**
   * A code from dictionary 0002.
   */
  customerState: string
  /**
   * A code from any nextList of the tree.
   */
  level: string
  dealState: string
  /**
   * This and the fields below hold one value per contact, joined by commas. Places must match
   * across them, so a missing value still keeps its comma: ",b" means that only the second contact
   * has one.
   */
  contasName: string
  contasPhone: string
  contasTel: string
  contasPost: string
  contasEmail: string
  contasRemarks: string
}
const olderFacts = records<OlderFacts>('olderCustomerFacts')

const customerOf = (id: string): Stored<Customer> => customers.get(id) ?? gone('该客户不存在')

/**
 * Codes follow the order, starting at "1". Records store them, so add new names at the end; one
 * put in between would shift the meaning of those after it.
 */
const coded = (...names: string[]) => names.map((name, place) => ({ code: String(place + 1), name }))
const dictionaries: Record<string, ReturnType<typeof coded>> = {
  '0002': coded('潜在客户', '意向客户', '合作客户', '流失客户'),
  '0004': coded('未成交', '洽谈中', '已成交'),
}
/**
 * Codes must differ across both branches, as customerDetial searches them as one list. Hence the
 * second starts at 11.
 */
const tree = [
  { id: 1, name: '终端客户', nextList: coded('酒店', '养老机构', '餐饮连锁') },
  {
    id: 2,
    name: '渠道客户',
    nextList: [
      { code: '11', name: '经销商' },
      { code: '12', name: '代理商' },
    ],
  },
]
/**
 * An unset or unknown code gives an empty name.
 */
const nameOf = (list: readonly { code: string; name: string }[], code = '') =>
  list.find((entry) => entry.code === code)?.name ?? ''

endpoint('groupTreelist', () => tree)
endpoint('selectListForNameByListId', (call) => ok(dictionaries[call.text('id')] ?? []))

endpoint('customerDetial', (call) => {
  const customer = ownRecord(customerOf(call.text('customerId')), call.number('comid'), '该客户不存在')
  const { name, phone, avatar } = customerFacts(customer)
  const none = { addr: '', customerState: '', level: '', dealState: '' }
  const contact = { contasTel: '', contasPost: '', contasEmail: '', contasRemarks: '' }
  const known = olderFacts.find({ customerId: customer.id })
  // A customer never saved through these pages shows blank facts, with the register's name and
  // phone as the contact.
  const facts = known ?? { ...none, ...contact, contasName: name, contasPhone: phone }
  return ok({
    customerDetail: [
      {
        ...facts,
        name,
        customerStateName: nameOf(dictionaries['0002']!, facts.customerState),
        levelName: nameOf(
          tree.flatMap(({ nextList }) => nextList),
          facts.level,
        ),
        dealStateName: nameOf(dictionaries['0004']!, facts.dealState),
        userid: customer.followers.join(),
      },
    ],
    customerAvatar: call.withAddresses(avatar),
  })
})

// Right, ownership and name are checked before anything is written.
endpoint('customupdate', (call) => {
  const writer = personOf(call.text('userId'))
  if (!hasRight(writer, writeCustomers)) refuse('您没有权限，请联系管理员')
  const { id, modelId, values } = ownRecord(customerOf(call.text('customerId')), writer, '该客户不存在')
  const name = call.text('name') || refuse('请输入客户名称')
  const facts: OlderFacts = {
    customerId: id,
    addr: call.text('addr'),
    customerState: call.text('customerState'),
    level: call.text('customerLeve'),
    dealState: call.text('dealState'),
    contasName: call.text('customerConcatName'),
    contasPhone: call.text('customerConcatPhone'),
    contasTel: call.text('customerConcatTel'),
    contasPost: call.text('customerConcatPost'),
    contasEmail: call.text('customerConcatEmail'),
    contasRemarks: call.text('customerConcatRemak'),
  }
  // The name is the attribute numbered 1 in the customer's model; its id differs from that number
  // and is the key in values.
  const named = attributesOf(modelId).find(({ num }) => num === 1)!
  // Both stores change together or not at all. Removing before adding keeps one record per
  // customer, which the find in customerDetial counts on.
  transaction(() => {
    customers.patch(id, { values: { ...values, [named.id]: name } })
    olderFacts.removeWhere({ customerId: id })
    olderFacts.add(facts)
  })
  return ok()
})

endpoint('addFollowUser', (call) => {
  const { id, followers } = customerOf(call.text('customerId'))
  // All ids are looked up before the patch, so one unknown member leaves the list unchanged.
  const added = call.list('Level').map((follower) => people.get(follower)?.id ?? gone('该成员不存在'))
  // The set keeps somebody who already follows from being listed twice.
  customers.patch(id, { followers: [...new Set([...followers, ...added])] })
  return ok()
})
endpoint('delFollowUser', (call) => {
  const { id, followers } = customerOf(call.text('customerId'))
  // The ids may arrive as text, while followers holds numbers; without Number nothing would match.
  const removed = call.list('Level').map(Number)
  customers.patch(id, { followers: followers.filter((follower) => !removed.includes(follower)) })
  return ok()
})

seedOnce('olderCustomerFacts', () => {
  // Takes the first match, so the register must already hold this customer. The three codes "2"
  // below read as 意向客户, 养老机构 and 洽谈中.
  const [nursingHome] = findCustomers(100001, '许文清')
  olderFacts.add({
    customerId: nursingHome!.id,
    addr: '苏州市吴中区澄湖东路 88 号',
    customerState: '2',
    level: '2',
    dealState: '2',
    contasName: '许文清,罗志强',
    contasPhone: '13905110001,13905110027',
    contasTel: '0512-66880120,',
    contasPost: '院长,设备科科长',
    contasEmail: ',luo@kanghe.example',
    contasRemarks: '周三下午在院,',
  })
})
