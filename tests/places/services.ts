/*
 * Describes the finance contacts and the paid services. `pay_detail` has no values of its own: it
 * is tapped in a `pay_list` opened with the same title and id as the entry before it, so the two
 * have to change together.
 */
import type { AreaPlaces } from './index'

const finance = 'pages/finance/myfinance'
const pay = 'pages/application/pay'
/**
 * Handed over whole, both to the detail page and to the form in `opened`, so the two speak of one
 * record.
 */
const contact = {
  id: 1,
  name: '顾海涛',
  sex: 0,
  addr: '上海市',
  phone: '13655501203',
  company: 1,
  companyName: '江南商业银行',
  post: '对公客户经理',
  flag: 0,
  flagName: '贷款',
}

export default {
  pages: [
    { route: `${finance}/myfinance_detail`, values: { value: contact } },
    { route: `${finance}/myfinance_conduct`, values: { licaiid: 5 } },
    { route: `${pay}/pay_list`, values: { titlename: '代理记账', payid: 4 } },
    {
      route: `${pay}/pay_detail`,
      from: { route: `${pay}/pay_list`, values: { titlename: '代理记账', payid: 4 } },
      taps: ['柴国平'],
    },
    { route: `${pay}/ground_producthome`, values: { name: 'IT/软件' } },
  ],
  opened: [
    { route: `${finance}/myfinance_home`, taps: ['理财'] },
    { route: `${finance}/myfinance_home`, taps: ['选择城市'] },
    { route: `${finance}/myfinance_addnew`, values: { value: contact } },
    { route: `${finance}/myfinance_adddep`, taps: ['编辑', '新建单位'] },
    { route: `${finance}/myfinance_addlicai`, values: { licaiid: 5 } },
    { route: `${pay}/companyground`, taps: ['发布'] },
  ],
} satisfies AreaPlaces
