import { areaRight } from '@/pages/service/areaRights'

const entryPage = 'pages/finance/CollectionPay/CollectionPayHome'

export const addReceivables = areaRight(entryPage, 'CDBH00019001', '您没有新增应收应付的权限')
/** To change and to delete. */
export const changeReceivables = areaRight(entryPage, 'CDBH00019002', '您没有修改应收应付的权限')
