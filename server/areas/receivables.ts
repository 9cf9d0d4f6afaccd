/*
 * Keeps what customers owe for projects and what the company owes suppliers for them, and answers
 * the calls that list, show, save, change and remove these records. A form arrives as flat texts,
 * with "," between lines and "|" between suppliers; `written` checks the user and the project and
 * has the texts cut into nested lists before anything is stored. Amounts stay decimal text, and
 * what is still open is worked out at each reading from the stored lines. The detail hands the
 * lists back under the names its page reads.
 */
import type {
  PaymentLine,
  ReceivableLineLists,
  ReceivableRow,
  StoredReceivable,
} from '../../src/pages/finance/CollectionPay/types.ts'
import { type Amount, multiply, sum } from '../../src/pages/service/decimals.ts'
import {
  type Call,
  endpoint,
  hasRight,
  menuEntry,
  ok,
  ownRecord,
  pageOf,
  people,
  personOf,
  records,
  refuse,
  seedOnce,
} from '../core/index.ts'
import { dayFromNow } from '../core/times.ts'
import { findProjects, managersOf, projects } from '../registers/projects.ts'
import { findSuppliers, suppliers } from '../registers/suppliers.ts'

/** What customers owe the company for its projects, and what it owes its suppliers for them. */

const [addReceivables, changeReceivables] = ['CDBH00019001', 'CDBH00019002']

// An admin or a leader may add, only an admin may change or remove. Each writing endpoint passes
// the right it needs to `written`, which checks it.
menuEntry('receivables', {
  name: '应收应付',
  icon: 'hand-coins',
  requestAddr: '/pages/finance/CollectionPay/CollectionPayHome',
  roles: ['admin', 'leader'],
  rights: { [addReceivables]: ['admin', 'leader'], [changeReceivables]: ['admin'] },
})

type Payment = Record<keyof PaymentLine, string>
/**
 * `taxFlag` is "0" for an invoice with tax and "1" for one without.
 */
type Invoice = Payment & { taxFlag: string }
interface Block {
  supplierId: number
  /**
   * A copy taken at saving, read once the supplier can no longer be found.
   */
  supplierName: string
  commodities: { name: string; price: string }[]
  payments: Payment[]
  invoices: Invoice[]
}
/**
 * Fields stored just as they were sent. The record's type and `written` both build on this list,
 * so a name added here is typed and saved without further changes.
 */
const texts = ['totalMoney', 'payWay', 'contractNum', 'contractCreTime', 'remark', 'personId', 'url'] as const
interface Receivable extends Record<(typeof texts)[number], string> {
  comId: number
  creId: number
  projectId: number
  /** Stays when the project is deleted. */
  projectName: string
  receipts: Payment[]
  invoices: Invoice[]
  suppliers: Block[]
}
const receivables = records<Receivable>('receivables')

/**
 * Subtracts by adding the paid sum times -1, all in decimals: "100.3" less "10.1" and "20.2" is
 * exactly "70". Nothing stops at zero, so an overpaid amount turns negative.
 */
const less = (amount: Amount, paid: string[]) => sum([amount, multiply(sum(paid), -1)])
/**
 * Only receipts lower the debt; invoices don't count.
 */
const owedBy = ({ totalMoney, receipts }: Receivable) =>
  less(
    totalMoney,
    receipts.map(({ money }) => money),
  )
/**
 * One figure for all suppliers of the record: their commodities' prices together, less all
 * payments. Too much paid to one therefore offsets what another is still owed.
 */
const owedTo = ({ suppliers: blocks }: Receivable) =>
  less(
    sum(blocks.flatMap(({ commodities }) => commodities.map(({ price }) => price))),
    blocks.flatMap(({ payments }) => payments.map(({ money }) => money)),
  )
/**
 * A renamed project shows its present name; the stored one serves only when the project is gone.
 */
const projectNameOf = ({ projectId, projectName }: Receivable) => projects.get(projectId)?.projectName ?? projectName

endpoint('receivableList', (call) => {
  const own = receivables.where({ comId: call.number('comid') })
  // An empty search matches every record, since each text includes the empty one.
  const found = own.filter((record) => projectNameOf(record).includes(call.text('condition').trim()))
  // Records are kept in the order they were added, so reversing them puts the latest on the first
  // page.
  const { rows, pages } = pageOf(found.toReversed(), call.number('pageNum'))
  // The rows follow the search and the page, but both totals are summed over all of the company's
  // records.
  return ok({
    receiveList: rows.map((record): ReceivableRow => ({
      id: record.id,
      projectNameVal: projectNameOf(record),
      totalSubMoney: owedBy(record),
      receivableMoney: owedTo(record),
    })),
    totalNoMoney: sum(own.map(owedBy)),
    receivableMoney: sum(own.map(owedTo)),
    page: { pages },
  })
})

const storedInvoice = ({ money, time, taxFlag }: Invoice) => ({ invoiceMoney: money, invoiceTime: time, taxFlag })

endpoint('receivableDetial', (call) => {
  const record = receivables.get(call.text('receivableId'))
  // `projectName` carries the project's id and `projectNameV` its name, which matches `written`,
  // where the id is read from `projectName`. When no record is found, the lists are undefined
  // instead of the call being refused.
  return ok({
    receivableDetial: record && [
      {
        ...record,
        projectName: record.projectId,
        projectNameV: projectNameOf(record),
        contractCretime: record.contractCreTime,
        url: call.withAddresses(record.url),
      },
    ],
    receVableMoneyList0: record?.receipts,
    recevableinvoice0: record?.invoices.map(storedInvoice),
    receivableSupplierCommodity: record?.suppliers.map((block) => ({
      supplierName: suppliers.get(block.supplierId)?.name ?? block.supplierName,
      receivableSupplierId: block.supplierId,
      receSupplierCommodity: block.commodities.map(({ name, price }) => ({
        commodityName: name,
        commodityPrivice: price,
      })),
      receivableMoneyList: block.payments,
      receivableinvoiceList: block.invoices.map(storedInvoice),
    })),
  } satisfies StoredReceivable)
})

/** Lines that came as one text for each of their fields. Those in which nothing was filled in are none. */
function linesOf(moneys: string, times: string, taxes = ''): Invoice[] {
  const [amounts, flags] = [moneys.split(','), taxes.split(',')]
  // The times decide how many lines there are, because an unfilled one still sends "请选择"; amounts
  // and flags are matched by position. "10.1,20.2" with "2026-03-01,请选择" gives two lines, the
  // second without a time. A missing or empty flag becomes "1".
  return times
    .split(',')
    .map((time, index) => ({
      money: amounts[index] ?? '',
      time: time === '请选择' ? '' : time,
      taxFlag: flags[index] || '1',
    }))
    .filter(({ money, time }) => money || time)
}

function blocksOf(call: Call<keyof ReceivableLineLists>, before: readonly Block[] = []): Block[] {
  // The part of a text that belongs to the supplier at this position, or an empty text where there
  // is none.
  const group = (name: keyof ReceivableLineLists, index: number) => call.text(name).split('|')[index] ?? ''
  return call.list('supplierList').map((id, index) => {
    const [names, prices] = (['supplierCommodityList', 'supplierCommodityMoneyList'] as const).map((name) =>
      group(name, index).split(','),
    )
    // Splitting an empty text still gives one part, so the count has to say how many commodities
    // there are. With "2|0|1" and "管，3｜寸,||托盘" the first supplier gets two, the second none and
    // the third one.
    const count = Number(group('supplierCommodityNumList', index))
    return {
      supplierId: Number(id),
      // Of one that was deleted, the name stays.
      supplierName:
        suppliers.get(id)?.name ?? before.find(({ supplierId }) => supplierId === Number(id))?.supplierName ?? '',
      commodities: Array.from({ length: count }, (_, line) => ({
        name: names![line] ?? '',
        price: prices![line] ?? '',
      })).filter(({ name, price }) => name || price),
      payments: linesOf(group('payMoneyList', index), group('payTimeList', index)),
      invoices: linesOf(
        group('payinvoiceMoneyList', index),
        group('payinvoiceTimeList', index),
        group('payinvoiceTaxList', index),
      ),
    }
  })
}

/** The record that was sent, when the user may write it. */
function written(call: Call<keyof ReceivableLineLists>, right: string, before?: Receivable): Receivable {
  // The company comes from the user's own record and not from the `comid` that was sent, so nobody
  // writes into another company.
  const user = personOf(call.text('creId'))
  if (!hasRight(user, right)) refuse('您没有修改应收应付的权限')
  const projectId = call.number('projectName')
  const project = projects.get(projectId)
  // A new record needs a project of the user's company. An update may also keep the project it
  // had, even one deleted since; without a `before` that exception can't apply.
  if (project?.comId !== user.comId && projectId !== before?.projectId) refuse('该项目已删除，请重新选择')
  // Holds every field of a record, so an update replaces the lists whole and `creId` becomes
  // whoever wrote last.
  return {
    ...(Object.fromEntries(texts.map((name) => [name, call.text(name)])) as Record<(typeof texts)[number], string>),
    comId: user.comId,
    creId: user.id,
    projectId,
    projectName: project?.projectName ?? before?.projectName ?? '',
    receipts: linesOf(call.text('moneyList'), call.text('timeList')),
    invoices: linesOf(call.text('invoiceMoneyList'), call.text('invoiceTimeList'), call.text('invoiceTaxList')),
    suppliers: blocksOf(call, before?.suppliers),
  }
}

endpoint('receivableSave', (call) => {
  receivables.add(written(call, addReceivables))
  return ok()
})
endpoint('receivableUpdate', (call) => {
  const found = receivables.get(call.text('receivableId'))
  const before = ownRecord(found, personOf(call.text('creId')), '该应收应付信息已删除')
  // Runs for a removal too, which therefore needs the same right and the form's fields, even
  // though they are then thrown away.
  const change = written(call, changeReceivables, before)
  if (call.number('updateFlag') === 1) receivables.remove(before.id)
  else receivables.patch(before.id, change)
  return ok()
})

seedOnce('receivables', () => {
  const comId = 100001
  type Line = [days: number, money: string]
  // Days count back from today: 70 means seventy days ago.
  const payments = (lines: Line[]) => lines.map(([days, money]) => ({ time: dayFromNow(-days), money }))
  const invoices = (lines: Line[]) => payments(lines).map((line) => ({ ...line, taxFlag: '0' }))
  // Unless told otherwise, a supplier has billed exactly what was paid, on the same days.
  const supply = (name: string, commodities: [string, string][], paid: Line[], billed: Line[] = paid): Block => {
    const [supplier] = findSuppliers(comId, name)
    return {
      supplierId: supplier!.id,
      supplierName: supplier!.name,
      commodities: commodities.map(([name, price]) => ({ name, price })),
      payments: payments(paid),
      invoices: invoices(billed),
    }
  }
  const seed = (
    name: string,
    days: number,
    totalMoney: string,
    payWay: string,
    received: Line[],
    blocks: Block[] = [],
    more: Partial<Receivable> = {},
  ) => {
    const [project] = findProjects(comId, name)
    const contractCreTime = dayFromNow(-days)
    // The contract number takes the year of the contract and the count of records so far plus one,
    // padded to three digits: the third one ends in "003". What was received also serves as the
    // list of invoices.
    receivables.add({
      comId,
      creId: 1,
      projectId: project!.id,
      projectName: project!.projectName,
      personId:
        managersOf(project!)
          .map((manager) => manager.name)
          .join('、') || people.get(2)!.name,
      totalMoney,
      payWay,
      contractNum: `XS-${contractCreTime.slice(0, 4)}-${String(receivables.count() + 1).padStart(3, '0')}`,
      contractCreTime,
      remark: '',
      url: '',
      receipts: payments(received),
      invoices: invoices(received),
      suppliers: blocks,
      ...more,
    })
  }

  seed('佛山展厅翻新', 405, '21.5', '完工后一次付清', [[338, '21.5']])
  // Settled on both sides: 19.6 + 19.5 + 19.5 = 58.6 came in, and 18 + 18.45 covers the
  // commodities' 36.45.
  seed(
    '会员门店餐具更换',
    332,
    '58.6',
    '分三批，每批货到三十日内付款',
    [
      [280, '19.6'],
      [252, '19.5'],
      [221, '19.5'],
    ],
    [
      supply(
        '景德镇青禾陶瓷',
        [
          ['十寸平盘', '16.2'],
          ['汤碗', '11.4'],
          ['印标识咖啡杯', '8.85'],
        ],
        [
          [300, '18'],
          [240, '18.45'],
        ],
      ),
    ],
  )
  seed('养老院样板间', 212, '16.8', '预付三成，验收后付清', [
    [205, '5.04'],
    [149, '11.76'],
  ])
  // Leaves 64.2 - 19.26 = 44.94 to come in, and 44.2 - 10.5 = 33.7 to pay to two suppliers, one of
  // them not paid at all yet.
  seed(
    '康禾养老院家具采购',
    20,
    '64.2',
    '预付三成，到货付六成，质保金一成',
    [[12, '19.26']],
    [
      supply(
        '佛山乐坐家具厂',
        [
          ['护理床', '28.6'],
          ['床头柜', '6.4'],
        ],
        [[9, '10.5']],
      ),
      supply('东莞智坐', [['适老扶手椅', '9.2']], [], []),
    ],
  )
  // Open on both sides: 132 less 92.4 leaves 39.6 from the customer, and 79.8 less 69.3 leaves
  // 10.5 for the first supplier, while the second is paid in full.
  seed(
    '苏州新仓货架与托盘',
    74,
    '132',
    '按安装进度付款',
    [
      [70, '39.6'],
      [31, '52.8'],
    ],
    [
      supply(
        '无锡钢立货架有限公司',
        [
          ['横梁式货架八百组', '58.4'],
          ['安装与验收', '4.6'],
        ],
        [
          [68, '17.5'],
          [28, '35'],
        ],
      ),
      supply('宁波海曙塑托厂', [['川字托盘两千只', '16.8']], [[60, '16.8']]),
    ],
    { remark: '质保金百分之五，一年后无息退还。', url: '/admin/static/contracts/signed.svg' },
  )
  // Nothing received or paid yet, so the full 12.75 and 7.3 are open.
  seed('一品茶饮门店餐具', 2, '12.75', '', [], [supply('景德镇青禾陶瓷', [['印标识咖啡杯', '7.3']], [], [])])
  seed(
    '云栖酒店布草年度供货',
    39,
    '186',
    '按月结算，次月十日前付款',
    [[8, '15.5']],
    [
      supply(
        '南通锦棉纺织有限公司',
        [
          ['床品四件套', '72'],
          ['毛巾与浴袍', '38.5'],
        ],
        [[6, '9.2']],
      ),
    ],
  )
})
