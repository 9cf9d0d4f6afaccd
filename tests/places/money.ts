/*
 * Opens the receivables and daily capital pages on a given record or day. The collection form
 * occurs three times: with a record, with a tap on top of that, and for staff without values.
 */
import type { AreaPlaces } from './index'
import { dayFromNow } from '../../server/core/times'

const [receivables, capital] = ['pages/finance/CollectionPay', 'pages/finance/capitaldaily']
/**
 * Worked out once, on loading, so the details and the balance form speak of the same day even if a
 * run passes midnight.
 */
const yesterday = dayFromNow(-1)

export default {
  pages: [
    { route: `${receivables}/CollectionDetail`, values: { id: 5 } },
    { route: `${receivables}/AddNewCollection`, values: { id: 5, changCollect: 1 } },
    { route: `${capital}/Capital_details`, values: { name: '期末余额', time: yesterday } },
  ],
  opened: [
    {
      route: `${receivables}/AddNewCollection`,
      values: { id: 5, changCollect: 1 },
      taps: ['无锡钢立货架有限公司'],
    },
    { route: `${capital}/Capital_addbalance`, values: { updateflag: true, time: yesterday } },
    { route: `${capital}/Capital_addexpenditure`, values: { updateCapital: true }, taps: ['添加支出项目'] },
  ],
  staff: [{ route: `${receivables}/AddNewCollection` }, { route: `${capital}/Capital_Set` }],
} satisfies AreaPlaces
