/*
 * Keeps payslips and lets their receivers open and sign them. The seeds and the desk action
 * compute the lines with the same function and add records, which the list, the detail, the
 * signing and the counter then read. Opening sets seen and signing sets imgUrl, and the counter
 * derives its two entries from these fields. Payslips have to be added oldest first, because the
 * list reverses them and the counter takes the last one as the newest.
 */
import type { SalarySlipLine } from '../../src/pages/application/wages/types.ts'
import { sum } from '../../src/pages/service/decimals.ts'
import {
  endpoint,
  gone,
  ok,
  people,
  type Person,
  personOf,
  push,
  records,
  refuse,
  seedOnce,
  type Stored,
  unreadCounter,
} from '../core/index.ts'
import { deskAction } from '../core/desk.ts'
import { monthFromNow, pastTime, stamp } from '../core/times.ts'

interface Payslip {
  userId: number
  titleName: string
  lines: SalarySlipLine[]
  sentAt: string
  /** Whether the receiver has opened it. */
  seen: boolean
  /** Path of the signature's picture; empty until it is signed. */
  imgUrl: string
}
const payslips = records<Payslip>('payslips')

/** The lines of a payslip, from what it pays to what is left of it. */
function linesFor(base: number, bonus: number): SalarySlipLine[] {
  // Base 8000 without a bonus gives insurance 840, fund 560 and taxed 8400 - 1400 - 5000 = 2000,
  // so the tax is 60 and 6940.00 is left.
  const insurance = base * 0.105
  const fund = base * 0.07
  const taxed = Math.max(0, base + bonus + 400 - insurance - fund - 5000)
  // The two rates meet at 3000, where 3000 * 0.03 and 3000 * 0.1 - 210 both give 90, so the tax
  // makes no jump.
  const tax = taxed * (taxed > 3000 ? 0.1 : 0.03) - (taxed > 3000 ? 210 : 0)
  const paid = { 基本工资: base, 绩效奖金: bonus, 餐费补贴: 400 }
  // Deductions are negative, so what is left is a plain sum of both groups.
  const kept = { 社会保险: -insurance, 住房公积金: -fund, 个人所得税: -tax }
  const amounts = (parts: object) =>
    Object.entries(parts).map(([name, amount]) => ({ name, excelValue: Number(amount).toFixed(2) }))
  // Adds the amounts after their rounding to two decimals, so that a total agrees with the lines
  // shown.
  const total = (lines: SalarySlipLine[]) => Number(sum(lines.map(({ excelValue }) => excelValue))).toFixed(2)
  const [above, below] = [amounts(paid), amounts(kept)]
  return [
    ...above,
    { name: '工资合计', excelValue: total(above) },
    ...below,
    { name: '实发工资', excelValue: total([...above, ...below]) },
  ]
}

/** The payslip, when it is the user's own. */
function own(id: string, userId: string): Stored<Payslip> {
  const slip = payslips.get(id)
  // An unknown id gives undefined, which equals no user, so it is answered like somebody else's
  // payslip.
  if (slip?.userId !== personOf(userId).id) gone('工资条不存在')
  return slip
}

endpoint('salaryList', (call) => {
  const received = payslips.where({ userId: personOf(call.text('userId')).id }).toReversed()
  return ok({ supplierClassList: received.map(({ id, titleName }) => ({ messageId: id, titleName })) })
})

endpoint('salaryDetial', (call) => {
  const { id, imgUrl, lines } = own(call.text('messageId'), call.text('userId'))
  // Stands after the check of ownership, so a stranger's attempt leaves the payslip unseen.
  payslips.patch(id, { seen: true })
  return ok({ map2: { flag: imgUrl ? 1 : 0, imgUrl }, messageSend: lines })
})

endpoint('salarySignEnsure', (call) => {
  const slip = own(call.text('salaryId'), call.text('userId'))
  if (!call.has('imgUrl')) refuse('请先完成签名')
  // Who asks again has missed the first answer: the first signature stands.
  if (!slip.imgUrl) payslips.patch(slip.id, { imgUrl: call.text('imgUrl') })
  return ok()
})

// What shows before the password says nothing of a payslip.
unreadCounter(({ id }) => {
  const received = payslips.where({ userId: id })
  const last = received.at(-1)
  if (!last) return []
  const unseen = received.filter(({ seen }) => !seen).length
  const unsigned = received.filter(({ imgUrl }) => !imgUrl).length
  const entry = { time: '', timeLone: new Date(last.sentAt).getTime() }
  const news = {
    ...entry,
    type: 7,
    size: unseen,
    title: '工资条',
    content: unseen ? '您有新的工资条' : '查看我收到的工资条',
    img: '/menu/tile/banknote.png',
    idValue: 'payslips',
  }
  const signatures = {
    ...entry,
    type: 8,
    size: unsigned,
    title: '工资条签名',
    content: '有工资条等待您签名确认',
    img: '/menu/tile/signature.png',
    idValue: 'payslipSignatures',
  }
  // The first entry stays, with size 0, once everything is opened; the second goes when nothing is
  // left to sign.
  return unsigned ? [news, signatures] : [news]
})

deskAction('payslip', {
  title: '发放工资条',
  fields: { phone: '接收人手机号', title: '标题', base: '基本工资', bonus: '绩效奖金' },
  run({ phone, title, base, bonus }) {
    const receivers = people.where({ phone: phone!, state: 0 })
    if (!receivers.length) refuse('没有这个手机号')
    const titleName = title || `${monthFromNow(0)}工资条`
    // An empty, zero or unreadable base counts as 8000, such a bonus as 0.
    const lines = linesFor(Number(base) || 8000, Number(bonus) || 0)
    // Several active people may match one phone number; each gets a payslip and a push.
    for (const { id: userId } of receivers) {
      payslips.add({ userId, titleName, lines, sentAt: stamp(), seen: false, imgUrl: '' })
      push(userId, { title: '工资条', content: '您有新的工资条' })
    }
  },
})

const baseOf = ({ role, id }: Stored<Person>) =>
  ({ admin: 26_000, leader: 15_800, staff: 7200, '': 4000 })[role] + (id % 7) * 250

seedOnce('payslips', () => {
  for (const person of people.where()) {
    for (let back = 14; back >= 1; back--) {
      const [year, month] = monthFromNow(-back).split('-')
      // A month's payslip is dated the 5th of the month after it. Person 3 with back 1 gets a
      // bonus of 600 + (34 % 12) * 150 = 2100.
      payslips.add({
        userId: person.id,
        titleName: `${year}年${Number(month)}月工资条`,
        lines: linesFor(baseOf(person), 600 + ((person.id * 7 + back * 13) % 12) * 150),
        sentAt: pastTime(`${monthFromNow(1 - back)}-05 10:00:00`),
        seen: back > 1,
        imgUrl: back > 2 ? '/static/payslips/signature.svg' : '',
      })
    }
  }
})
