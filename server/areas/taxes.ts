/*
 * Keeps a register of kinds of taxes, companies and payments, and answers the endpoints that list,
 * change and total them. Payments hold only the ids of their company and kind; names are looked up
 * when a payment is sent out, so neither a kind nor a company can go while a payment names it.
 * Writing a payment passes `writer` for the right and, unless it is deleted, `written` for the
 * fields. Totals start from `paid`, which picks a company's payments of a period.
 */
import type {
  TaxCompanyTotal,
  TaxKind,
  TaxPayingCompany,
  TaxPayment,
  TaxPaymentFields,
} from '../../src/pages/application/taxes/types.ts'
import { sum } from '../../src/pages/service/decimals.ts'
import {
  type Call,
  endpoint,
  gone,
  hasRight,
  menuEntry,
  ok,
  ownRecord,
  personOf,
  records,
  refuse,
  seedOnce,
  type Stored,
} from '../core/index.ts'
import { dayFromNow, stamp } from '../core/times.ts'
import { inOrder } from '../registers/classes.ts'

/**
 * Taxes that the companies of a house have paid. Who asks for its kinds of taxes and its companies isn't told, as a
 * house has a server of its own: here there is one register for all.
 */

const manageTaxes = 'CDBH00024001'

menuEntry('taxes', {
  name: '纳税管理',
  icon: 'landmark',
  requestAddr: 'pages/application/taxes/taxes_home',
  roles: ['admin', 'leader'],
  rights: { [manageTaxes]: ['admin'] },
})

/** `comId` is the company of who has recorded it. */
type Payment = TaxPaymentFields & { taxComid: number; taxKind: number; creId: number; comId: number }
const kinds = records<Omit<TaxKind, 'id'>>('taxKinds')
const companies = records<Omit<TaxPayingCompany, 'id'>>('taxCompanies')
const payments = records<Payment>('taxPayments')

/**
 * A name of nothing but spaces counts as missing. `refuse` ends the call, so what follows gets a
 * filled name.
 */
const named = (call: Call<'name'>) => call.text('name').trim() || refuse('请填写名称')
/**
 * Has to run before a removal: it ends the call when a payment still matches.
 */
const unused = (match: Partial<Payment>) => payments.find(match) && refuse('已有纳税记录，不能删除')

endpoint('taxKindList', () =>
  ok({ taxKindList: kinds.where().toSorted((one, other) => inOrder(one.taxKindNum, other.taxKindNum)) }),
)
endpoint('saveTaxKind', (call) => {
  const [taxKindNum, creTime] = [call.text('taxKindNum'), call.text('creTime')]
  kinds.add({ name: named(call), taxKindNum, creTime })
  return ok()
})
// Flag 1 deletes, anything else changes; a name is needed only for a change.
endpoint('taxKindUpdate', (call) => {
  const { id } = kinds.get(call.text('taxKindId')) ?? gone('该税种不存在')
  if (call.text('flag') === '1') {
    unused({ taxKind: id })
    kinds.remove(id)
  } else kinds.patch(id, { name: named(call), ...call.sent('taxKindNum', 'creTime') })
  return ok()
})

endpoint('companyList', () =>
  ok({ companyList: companies.where().toSorted((one, other) => inOrder(one.num, other.num)) }),
)
endpoint('saveCompany', (call) => {
  companies.add({ name: named(call), num: call.text('num'), creTime: stamp() })
  return ok()
})
endpoint('companyUpdate', (call) => {
  const { id } = companies.get(call.text('taxCompanyId')) ?? gone('该公司不存在')
  if (call.text('flag') === '1') {
    unused({ taxComid: id })
    companies.remove(id)
  } else companies.patch(id, { name: named(call), ...call.sent('num') })
  return ok()
})

/** What a company has paid from one day to another, both included; the newest first. */
const paid = (taxComid: number, from: string, to: string): Stored<Payment>[] =>
  payments
    .where((payment) => payment.taxComid === taxComid && payment.taxTime >= from && payment.taxTime <= to)
    .toSorted((one, other) => other.taxTime.localeCompare(one.taxTime))

/**
 * Only the finished sum becomes a number, to be written with two digits: 0.1 and 0.2 give 0.30, no
 * amounts give 0.00.
 */
const total = (amounts: readonly string[]) => Number(sum(amounts)).toFixed(2)
/**
 * Reads the names afresh, so a renamed company or kind shows its new name on old payments too.
 */
const withNames = (payment: Stored<Payment>): TaxPayment => ({
  ...payment,
  companyName: companies.get(payment.taxComid)?.name ?? '',
  name: kinds.get(payment.taxKind)?.name ?? '',
})

// Ids without a company are dropped from the answer, not refused. The grand total adds the rounded
// totals of the rows, so it agrees with what they show.
endpoint('taxfoList', (call) => {
  const taxList = call.list('comid').flatMap((id): TaxCompanyTotal[] => {
    const company = companies.get(id)
    if (!company) return []
    const own = paid(company.id, call.text('startTime'), call.text('endTime'))
    return [{ taxComid: company.id, companyName: company.name, simTotal: total(own.map(({ taxMoney }) => taxMoney)) }]
  })
  return ok({ taxList, totalVal: total(taxList.map(({ simTotal }) => simTotal)) })
})

endpoint('taxInfoForComid', (call) => {
  const own = paid(call.number('taxComid'), call.text('beginTime'), call.text('endTime'))
  return ok({ taxList: own.map(withNames), totalVal: total(own.map(({ taxMoney }) => taxMoney)) })
})

// An unknown id gives an empty list and no error.
endpoint('taxInfoFoDetial', (call) => {
  const payment = payments.get(call.text('taxId'))
  return ok({ taxDetial: payment ? [withNames(payment)] : [] })
})

function writer(call: Call<'creId'>) {
  const creator = personOf(call.text('creId'))
  return hasRight(creator, manageTaxes) ? creator : refuse('您没有纳税管理权限')
}

/** The fields of a payment, when the user may write it. */
function written(call: Call<Exclude<keyof Payment, 'comId'>>): Payment {
  // Comes first, so that somebody without the right hears of that and not of a missing field.
  const creator = writer(call)
  if (!call.has('taxMoney')) refuse('请输入交税金额')
  return {
    taxTime: call.text('taxTime'),
    taxMoney: call.text('taxMoney'),
    taxComid: companies.get(call.text('taxComid'))?.id ?? refuse('请选择交税公司'),
    taxKind: kinds.get(call.text('taxKind'))?.id ?? refuse('请选择税种'),
    sumMoney: call.text('sumMoney'),
    compensation: call.text('compensation'),
    otherMoney: call.text('otherMoney'),
    taxImg: call.text('taxImg'),
    remarks: call.text('remarks'),
    creId: creator.id,
    comId: creator.comId,
  }
}

endpoint('taxsave', (call) => {
  payments.add(written(call))
  return ok()
})
endpoint('taxUpdate', (call) => {
  // `writer` is evaluated before `ownRecord` is entered, so the right is needed for deleting as
  // well. `creId` comes after the spread below, so a changed payment keeps who first recorded it.
  const { id, creId } = ownRecord(payments.get(call.text('taxId')), writer(call), '该纳税记录不存在')
  // A payment goes whatever its form still lacks.
  if (call.text('flag') === '1') payments.remove(id)
  else payments.patch(id, { ...written(call), creId })
  return ok()
})

seedOnce('taxes', () => {
  const added = (days: number) => `${dayFromNow(-days)} 09:00:00`
  // The companies are made 400, 340 and 280 days ago, before the oldest payment below, which lies
  // 253 days back.
  const companyIds = ['远山贸易有限公司', '远山供应链管理（苏州工业园区）有限公司', '青禾设计工作室'].map(
    (name, index) => companies.add({ name, num: String(index + 1), creTime: added(400 - index * 60) }).id,
  )
  // The order counts: the loop below knows the tax on profits by its index 1, and the amounts
  // follow the same order.
  const names = ['增值税', '企业所得税', '个人所得税', '城市维护建设税', '教育费附加', '印花税']
  const kindIds = names.map(
    (name, index) => kinds.add({ name, taxKindNum: String(index + 1), creTime: dayFromNow(-400) }).id,
  )
  // Nine rounds of 30 days: five kinds in each and the quarterly one in rounds 0, 3 and 6 make 48
  // payments a company, 144 in all.
  for (let month = 0; month < 9; month++) {
    companyIds.forEach((taxComid, company) => {
      kindIds.forEach((taxKind, kind) => {
        // The tax on profits is paid by the quarter.
        if (kind === 1 && month % 3) return
        // The factor runs from 10/13 to 16/13, so amounts vary without being random. Month 0,
        // company 0 and kind 0 give 38600 * 10 / 13, stored as 29692.31; the division below leaves
        // the second company half of its amount and the third a third.
        const amount = ([38_600, 52_000, 9800, 2702, 1158, 386][kind]! * (10 + ((month * 5 + company * 3) % 7))) / 13
        payments.add({
          taxTime: dayFromNow(-8 - month * 30 - kind),
          taxMoney: (amount / (company + 1)).toFixed(2),
          taxComid,
          taxKind,
          sumMoney: '',
          compensation: '',
          otherMoney: '',
          taxImg: '',
          remarks: kind === 1 ? '按季度预缴' : '',
          creId: 1,
          comId: 100001,
        })
      })
    })
  }
})
