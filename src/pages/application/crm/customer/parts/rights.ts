/*
 * Defines two rights over customer data, each with its own code, sharing one page and refusal
 * text.
 */
import { areaRight } from '@/pages/service/areaRights'

const entryPage = 'pages/application/crm/customer/customer'
const refusal = '您没有权限，请联系管理员'

export const writeCustomers = areaRight(entryPage, 'CDBH00012001', refusal)
/** Folders and models. */
export const keepClasses = areaRight(entryPage, 'CDBH00012002', refusal)
