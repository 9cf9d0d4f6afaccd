import type {
  LoanContact,
  LoanContactFields,
  WealthProduct,
  WealthProductFields,
} from '../../src/pages/finance/myfinance/types.ts'
import {
  type Call,
  endpoint,
  menuEntry,
  ok,
  ownRecord,
  pageOf,
  personOf,
  records,
  refuse,
  seedOnce,
  type Stored,
} from '../core/index.ts'

interface Institution {
  comId: number
  name: string
  num: string
}
interface Contact {
  comId: number
  name: string
  sex: number
  addr: string
  phone: string
  /** Id of the institution. */
  company: number
  post: string
  flag: number
  avatar: string
}
type Product = WealthProductFields & { comId: number; userId: number }

const institutions = records<Institution>('financialInstitutions')
const contacts = records<Contact>('loanContacts')
const products = records<Product>('wealthProducts')
const productFields = [
  'name',
  'kind',
  'assessName',
  'assessFrank',
  'assessWeek',
  'userName',
  'phone',
  'position',
  'introduce',
  'content',
  'avatar',
] as const satisfies (keyof WealthProductFields)[]

menuEntry('financeDirectory', {
  name: '贷款理财',
  icon: 'hand-coins',
  requestAddr: '/pages/finance/myfinance/myfinance_home',
})

const contactRecord = (contact: Stored<Contact>): LoanContact => ({
  ...contact,
  companyName: institutions.get(contact.company)?.name ?? '',
  flagName: '贷款',
})

endpoint('BankList', (call) => {
  const wanted = { comId: call.number('comid'), flag: call.number('flag'), addr: call.text('addr') }
  const { rows, pages } = pageOf(contacts.where(wanted).toReversed(), call.number('currentPage'))
  return ok({ supplierClass: rows.map(contactRecord), page: { pages } })
})

function sentContact(call: Call<keyof LoanContactFields | 'userId'>): Contact {
  const { comId } = personOf(call.text('userId'))
  const institution = institutions.get(call.text('company'))
  if (institution?.comId !== comId) refuse('该单位已删除，请重新选择')
  const [name, addr, phone, post, avatar] = (['name', 'addr', 'phone', 'post', 'avatar'] as const).map((field) =>
    call.text(field),
  ) as [string, string, string, string, string]
  if (!name.trim() || !addr) refuse('请填写姓名和所属城市')
  const { id: company } = institution
  return { comId, name, sex: call.number('sex'), addr, phone, company, post, flag: call.number('flag'), avatar }
}
endpoint('saveBankCompanyUser', (call) => {
  contacts.add(sentContact(call))
  return ok()
})
endpoint('updateBank', (call) => {
  const { id } = ownRecord(contacts.get(call.text('bankId')), personOf(call.text('userId')), '该人员已删除')
  if (call.number('value') === 1) contacts.remove(id)
  else contacts.patch(id, sentContact(call))
  return ok()
})

endpoint('BankCompanyList', (call) =>
  ok({
    supplierClass: institutions.where({ comId: call.number('comid') }).map(({ id, name, num }) => ({ id, name, num })),
  }),
)

/** The name that an institution may take: no two of a company share one. */
function freeName(comId: number, name: string, own?: number): string {
  if (!name) refuse('请输入单位名称')
  if (institutions.find((other) => other.comId === comId && other.name === name && other.id !== own))
    refuse('该单位已存在')
  return name
}
endpoint('saveBankCompany', (call) => {
  const comId = call.number('comid')
  institutions.add({ comId, name: freeName(comId, call.text('name').trim()), num: call.text('num') })
  return ok()
})
endpoint('updateBankCompany', (call) => {
  const comId = call.number('comid')
  const { id } = ownRecord(institutions.get(call.text('blankCompanyId')), comId, '该单位已删除')
  if (call.number('flag') === 1) {
    if (contacts.find({ company: id })) refuse('该单位下还有人员，不能删除')
    institutions.remove(id)
  } else institutions.patch(id, { name: freeName(comId, call.text('name').trim(), id), num: call.text('num') })
  return ok()
})

// The manager's own id is the product's: each product has a manager of its own.
const productRecord = (product: Stored<Product>): WealthProduct => ({
  ...product,
  positon: product.position,
  financeUserId: product.id,
})

endpoint('financeList', (call) => {
  const own = products.where({ comId: call.number('comid') }).toReversed()
  const { rows, pages } = pageOf(own, call.number('pageCurrent'))
  return ok({ supplierClass: rows.map(productRecord), page: { pages } })
})
endpoint('financeDetial', (call) => {
  const product = products.get(call.text('id'))
  return ok({ supplierClass: product ? [productRecord(product)] : [] })
})

function sentProduct(call: Call<keyof WealthProductFields | 'userId'>): Product {
  const { id: userId, comId } = personOf(call.text('userId'))
  const fields = Object.fromEntries(
    productFields.map((name) => [name, call.text(name)]),
  ) as unknown as WealthProductFields
  return { ...fields, comId, userId }
}
endpoint('saveFinance', (call) => {
  products.add(sentProduct(call))
  return ok()
})
endpoint('updateFinance', (call) => {
  const { id } = ownRecord(products.get(call.text('financeId')), personOf(call.text('userId')), '该理财产品已删除')
  if (call.number('flag') === 1) products.remove(id)
  else products.patch(id, sentProduct(call))
  return ok()
})

seedOnce('financeDirectory', () => {
  const comId = 100001
  const names = [
    '江南商业银行',
    '申浦农商银行',
    '东海消费金融',
    '汇通小额贷款公司',
    '长三角融资担保（上海）有限公司',
    '民益村镇银行',
  ]
  const ids = names.map((name, index) => institutions.add({ comId, name, num: String(index + 1) }).id)
  const people: [name: string, sex: number, post: string, cities?: string][] = [
    ['顾海涛', 0, '对公客户经理'],
    ['沈佳怡', 1, '小微信贷部主管'],
    ['陆建明', 0, '信贷专员'],
    ['范雨晴', 1, '个贷经理'],
    ['严国栋', 0, '支行副行长'],
    ['褚晓燕', 1, '客户经理'],
    ['傅文杰', 0, ''],
    ['戴思敏', 1, '风控专员'],
    ['夏志远', 0, '客户经理'],
    ['汤雪莹', 1, '普惠金融部经理'],
    ['钟凯', 0, '信贷专员'],
    ['柳青青', 1, '客户经理'],
    ['邹立群', 0, '业务主管'],
    ['葛婷', 1, '客户经理', '苏州市'],
    ['施伟民', 0, '对公客户经理', '苏州市'],
    ['章若兰', 1, '信贷专员', '杭州市'],
  ]
  people.forEach(([name, sex, post, addr = '上海市'], index) =>
    contacts.add({
      comId,
      name,
      sex,
      addr,
      phone: index === 6 ? '' : `1365550${String(1203 + index * 37).padStart(4, '0')}`,
      company: ids[index % ids.length]!,
      post,
      flag: 0,
      avatar: '',
    }),
  )
  const product = (name: string, kind: string, features: string, growth: string, period: string, manager: string) =>
    products.add({
      comId,
      userId: 1,
      name,
      kind,
      assessName: features,
      assessFrank: growth,
      assessWeek: period,
      userName: manager,
      phone: '13655507788',
      position: '基金经理',
      introduce: `${manager}，从业十二年，专注企业闲置资金管理。`,
      content: '面向企业客户的闲置资金管理产品，工作日可申购和赎回。理财非存款，产品有风险，投资须谨慎。',
      avatar: '',
    })
  product('安盈九十天持有期债券', '债券型', '波动小，到期自动赎回', '3.42', '90天', '钱亦舟')
  product('稳享季季增利', '固定收益类', '每季分红', '3.15', '3个月', '苗晓枫')
  product('企业活期宝', '货币型', '随存随取，当日到账', '1.86', '每日', '钱亦舟')
  product('长三角制造精选混合', '混合型', '投资长三角制造业龙头', '-2.37', '1年', '滕远')
  product('绿色能源主题一年持有', '混合型', '聚焦光伏、储能与电网设备的长期成长机会', '7.8', '1年', '滕远')
  product('月月盈通知存款', '存款类', '', '1.55', '', '苗晓枫')
})
