import { currentUser } from '@/pages/service/currentUser'
import { pagedEndpoint } from '@/pages/service/pagedEndpoint'
import type { Id } from '@/pages/service/people'
import { ask } from '@/pages/service/request'
import { pictureOf } from './parts/attributes'
import type { CustomerClassFolder, CustomerListEntry } from './types'

const user = () => currentUser()

// Folders and their customers

const level = pagedEndpoint('customerRelationList', {
  page: 'pageCurrent',
  pages: 'result.page.pages',
  rows: 'result.customerList',
})

/** A customer in the list. */
export interface CustomerRow {
  id: Id
  name: string
  phone: string
  avatar: string
  followers: string
}

function toRow({ customerId, customerValue, customerFollow }: CustomerListEntry): CustomerRow {
  const [picture, name = '', phone = ''] = (customerValue ?? '').split(',')
  const followers = (customerFollow || []).map(({ userName }) => userName).join('、')
  return { id: customerId, name, phone, avatar: pictureOf(picture), followers }
}

/** One page of the customers in a folder, with the folders below it; the top level for the empty text. */
export async function customers(page: number, pid: Id, condition: string) {
  const { com_Id: comid, user_id: userId } = user()
  const { rows, pages, whole } = await level(page, { pid, flag: 1, comid, condition, userId })
  return { rows: rows?.map(toRow), pages, folders: whole.result?.supplierClass ?? [] }
}

interface FolderFields {
  name: string
  code?: string
}
export const addFolder = (pid: Id, { name, code = '' }: FolderFields) =>
  ask('addCustomerClass', { supplierClassName: name, pid, comid: user().com_Id, userId: user().user_id, code })
export const renameFolder = (pid: Id, id: Id, { name, code = '' }: FolderFields) =>
  ask('kehusupplierClassUpdate', { supplierClassName: name, supplierClassId: id, flag: 0, pid, code })
export const removeFolder = (pid: Id, { id, name, code }: CustomerClassFolder) =>
  ask('kehusupplierClassUpdate', { supplierClassName: name, supplierClassId: id, flag: 1, pid, code })
