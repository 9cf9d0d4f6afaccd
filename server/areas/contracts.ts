/*
 * Keeps purchase and sale contracts in one collection, told apart by `flag`, and answers the
 * requests to list, show, save, change and remove them. What a form sends passes through
 * `sentContract`, which demands a name and a known person, before it is added or patched. On the
 * way out `contractRecord` prepares the addresses of the scans. The seeds go through the same
 * `add` as saved forms, so both get the same defaults.
 */
import type { ContractFields, ContractFlag, ContractRecord } from '../../src/pages/application/contract/types.ts'
import {
  type Call,
  endpoint,
  gone,
  menuEntry,
  ok,
  ownRecord,
  pageOf,
  people,
  personOf,
  records,
  refuse,
  seedOnce,
  type Stored,
} from '../core/index.ts'
import { dayFromNow } from '../core/times.ts'
import { findProjects, projects } from '../registers/projects.ts'

menuEntry('purchaseContracts', {
  name: '采购合同',
  icon: 'file-input',
  requestAddr: '/pages/application/contract/purchase_contract_home',
})
menuEntry('saleContracts', {
  name: '销售合同',
  icon: 'file-output',
  requestAddr: '/pages/application/contract/sale_contract_home',
})

/**
 * The project is taken out of the form's fields because it is stored as a number here.
 */
type Contract = Omit<ContractFields, 'projectId'> & {
  comId: number
  /**
   * 0 for a purchase and 1 for a sale, as the seeds below use it.
   */
  flag: ContractFlag
  /** 0 for none. */
  projectId: number
  creId: number
}
const contracts = records<Contract>('contracts')

const contractOf = (id: string): Stored<Contract> => contracts.get(id) ?? gone('该合同已删除')
/**
 * The spread makes a copy, so the stored record keeps its own `url`, which may hold several paths
 * parted by commas.
 */
const contractRecord = (call: Call, contract: Stored<Contract>): ContractRecord => ({
  ...contract,
  url: call.withAddresses(contract.url),
})

// One text is looked for in the number, the name and both parties. An empty one is contained in
// every text and so lists all contracts of the company with that flag.
endpoint('contractList', (call) => {
  const text = call.text('condition').trim()
  const found = contracts
    .where({ comId: call.number('comid'), flag: call.number('flag') as ContractFlag })
    .filter(({ name, number, oneUser, twoUser }) => [name, number, oneUser, twoUser].some((one) => one.includes(text)))
  const { rows, pages } = pageOf(found.toReversed(), call.number('pageCurrent'))
  return ok({ taretList: { contractList: rows.map((contract) => contractRecord(call, contract)), page: { pages } } })
})

// The project is sent as a list of one, or an empty list when the contract has none or its project
// is gone.
endpoint('contractDetial', (call) => {
  const contract = contractOf(call.text('contractDetialId'))
  const project = projects.get(contract.projectId)
  return ok({
    targetListDetail: { ContractDetial: [contractRecord(call, contract)], ContractProject: project ? [project] : [] },
  })
})

/**
 * Serves saving and updating alike: an update must send the name again, and `creId` becomes the
 * person who sent it.
 */
function sentContract(call: Call<keyof ContractFields | 'userId'>) {
  const texts = call.sent(
    ...(['number', 'name', 'leader', 'money', 'oneUser', 'onePhone', 'twoUser', 'twoPhone'] as const),
    ...(['signTime', 'importRule', 'remark', 'url'] as const),
  )
  if (!texts.name) refuse('请输入合同名称')
  return { ...texts, projectId: call.number('projectId'), creId: personOf(call.text('userId')).id }
}

/**
 * Every text starts out empty because the search calls `includes` on four of them and would fail
 * on a missing one. `comId` and `flag` come last, so nothing in `fields` can replace them.
 */
function add(comId: number, flag: ContractFlag, fields: Partial<Contract>): void {
  const parties = { oneUser: '', onePhone: '', twoUser: '', twoPhone: '' }
  const texts = { number: '', name: '', leader: '', money: '', signTime: '', importRule: '', remark: '', url: '' }
  contracts.add({ ...texts, ...parties, projectId: 0, creId: 0, ...fields, comId, flag })
}

endpoint('saveContract', (call) => {
  add(call.number('comid'), call.number('flag') as ContractFlag, sentContract(call))
  return ok()
})

endpoint('updateContract', (call) => {
  const { id } = ownRecord(contracts.get(call.text('contractid')), personOf(call.text('userId')), '该合同已删除')
  // Code 1 removes the contract. The form is read only in the other case, so a removal needs no
  // contract name.
  if (call.number('code') === 1) contracts.remove(id)
  else contracts.patch(id, sentContract(call))
  return ok()
})

// People and projects must exist before this runs, since leaders are looked up by id and projects
// by name without a fallback.
seedOnce('contracts', () => {
  const comId = 100001
  const own = '远山贸易有限公司'
  const scan = '/admin/static/contracts/signed.svg'
  const clauses = `一、乙方应在合同签订后三十日内完成供货，并负责运输与卸货。
二、货到后七日内由甲方验收，数量或质量不符的，乙方在五个工作日内补齐或更换。
三、合同签订后支付百分之三十预付款，验收合格后支付百分之六十五，余下百分之五为质保金，一年后无息退还。
四、逾期交货的，每日按未交货部分金额的千分之一支付违约金。`

  // `days` counts back from today, and `other` and `contact` describe the other party. The last
  // entry may be left out.
  type Seed = [
    days: number,
    name: string,
    money: string,
    other: string,
    contact: string,
    leaderId: number,
    more?: { project?: string; importRule?: string; remark?: string; url?: string },
  ]
  // `project` is taken apart from the rest because it is a name that must become an id, while the
  // rest is stored as it stands.
  const sign = (flag: ContractFlag, seeds: Seed[]) =>
    seeds.forEach(([days, name, money, other, contact, leaderId, { project, ...more } = {}], index) => {
      const leader = people.get(leaderId)!.name
      const signTime = dayFromNow(-days)
      const parties = { oneUser: own, onePhone: leader, twoUser: other, twoPhone: contact }
      // Who pays is party A.
      const sold = { oneUser: other, onePhone: contact, twoUser: own, twoPhone: leader }
      // The first purchase gets "CG-", the year of its signing and "-001", the second "-002". The
      // count follows the place in the list and doesn't start again with a new year.
      add(comId, flag, {
        name,
        money,
        leader,
        signTime,
        number: `${flag ? 'XS' : 'CG'}-${signTime.slice(0, 4)}-${String(index + 1).padStart(3, '0')}`,
        ...(flag ? sold : parties),
        projectId: project ? findProjects(comId, project)[0]!.id : 0,
        creId: leaderId,
        ...more,
      })
    })

  // Both lists run from the oldest to the latest, so the numbers rise with time and the reversed
  // list of the endpoint starts with the latest.
  sign(0, [
    [342, '仓库叉车年度保养', '3.6', '无锡钢立货架有限公司', '徐工', 23],
    [305, '办公桌椅采购', '8.24', '佛山乐坐家具厂', '梁敏', 26],
    [268, '田字塑料托盘六百只', '7.5', '宁波海曙塑托厂', '俞建国', 23],
    [231, '印标识咖啡杯首批', '2.85', '景德镇青禾陶瓷', '胡师傅', 25, { remark: '标识文件以邮件为准。' }],
    [190, '酒店毛巾春季补货', '18.6', '南通锦棉纺织有限公司', '沈丽', 25],
    [156, '轻型货架二十组', '1.92', '无锡钢立货架有限公司', '徐工', 23],
    [121, '纸箱与缓冲材料框架协议', '', '', '', 26, { remark: '按月对账，金额以实际用量为准。' }],
    [88, '浴袍定制三百件', '6.9', '南通锦棉纺织有限公司', '沈丽', 25, { project: '云栖酒店' }],
    [
      70,
      '苏州新仓横梁式货架',
      '58.4',
      '无锡钢立货架有限公司',
      '徐工',
      23,
      { project: '苏州新仓', importRule: clauses },
    ],
    [62, '苏州新仓川字托盘', '16.8', '宁波海曙塑托厂', '俞建国', 23, { project: '苏州新仓' }],
    [
      37,
      '云栖酒店床品年度供货',
      '72',
      '南通锦棉纺织有限公司',
      '沈丽',
      25,
      { project: '云栖酒店', importRule: clauses },
    ],
    [12, '会议室桌椅更换', '4.35', '佛山乐坐家具厂', '梁敏', 26, { url: `${scan}` }],
    [
      3,
      '苏州新仓货架安装与验收',
      '11.3',
      '无锡钢立货架有限公司',
      '徐工',
      23,
      {
        project: '苏州新仓',
        importRule: clauses,
        remark: '安装期间请提前一天通知仓库留出通道。',
        url: `${scan},${scan}`,
      },
    ],
  ])
  sign(1, [
    [320, '湖州竹里民宿布草首单', '2.4', '湖州竹里民宿', '竹老板', 25],
    [288, '南风物流旧仓托盘', '9.6', '南风物流', '戴国梁', 38],
    [240, '和记建材华南代理协议', '', '和记建材商行', '梁永和', 38, { remark: '代理期两年，到期前三十日书面续签。' }],
    [203, '云栖酒店客房杯具', '5.7', '云栖酒店集团', '顾云舟', 25],
    [171, '一品茶饮试点门店餐具', '3.15', '一品茶饮连锁', '孙小姐', 25],
    [133, '南风物流叉车充电架', '4.8', '南风物流', '徐海峰', 23],
    [96, '云栖酒店浴巾补货', '13.2', '云栖酒店集团', '顾云舟', 25],
    [64, '南风物流横梁式货架八百组', '86.5', '南风物流', '徐海峰', 23, { project: '苏州新仓', importRule: clauses }],
    [
      41,
      '云栖酒店布草年度供货',
      '120',
      '云栖酒店集团',
      '顾云舟',
      25,
      {
        project: '云栖酒店',
        importRule: clauses,
        url: `${scan}`,
      },
    ],
    [20, '康禾养老院护理床样品', '0.86', '康禾养老院', '许文清', 2, { project: '康禾养老院' }],
    [6, '一品茶饮五十家门店餐具', '31.5', '一品茶饮连锁', '孙小姐', 25, { project: '一品茶饮' }],
  ])
  // Added directly, because `sign` is bound to the first company. Number, leader and signing date
  // stay empty, and no project is named.
  add(100002, 1, { name: '茶饮品牌视觉升级服务', money: '18', oneUser: '一品茶饮连锁', twoUser: '青禾设计工作室' })
})
