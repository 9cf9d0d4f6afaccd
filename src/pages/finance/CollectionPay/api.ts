/*
 * Lists, reads, adds, changes and removes the receivables of the current user's company.
 * `readReceivable` turns an answer into the record that callers work with, and `sent` turns such a
 * record back into what the server takes. Changing and removing use the same endpoint and differ
 * in `updateFlag`.
 */
import { currentUser } from '@/pages/service/currentUser'
import { allRows, pagedEndpoint } from '@/pages/service/pagedEndpoint'
import type { Id } from '@/pages/service/people'
import type { RecordStore } from '@/pages/service/recordForm'
import { ask, Gone, request } from '@/pages/service/request'
import { asStored, lineLists, readReceivable } from './parts/lines'
import type { Receivable, ReceivableRow } from './types'

const receivablePage = pagedEndpoint('receivableList', {
  page: 'pageNum',
  pages: 'result.page.pages',
  rows: 'result.receiveList',
})
/** One page of the records whose project's name holds the searched text. */
export const receivables = (index: number, condition: string) =>
  receivablePage(index, { condition, comid: currentUser().com_Id, userId: currentUser().user_id })

/** All records of a project, however many pages they fill. */
const receivablesOf = async (projectName: string): Promise<ReceivableRow[]> =>
  (await allRows((page) => receivables(page, projectName))).filter((row) => row.projectNameVal === projectName)

export async function receivable(receivableId: Id) {
  // An answer that yields no record ends in `Gone`, so callers never have to handle an empty
  // result.
  const found = readReceivable(await ask('receivableDetial', { receivableId }))
  if (!found) throw new Gone('该应收应付信息不存在')
  return found
}

/** Many lines make a long address, which not every server takes. */
const tooLong = '内容过长，请精简后再提交'
/**
 * Status 414 stands for an address that is too long, 431 for header fields that are too large.
 */
const options = { failed: { 414: tooLong, 431: tooLong } }

const sent = (record: Receivable) => ({
  ...lineLists(record),
  creId: currentUser().user_id,
  comid: currentUser().com_Id,
})

export const receivableStore: RecordStore<Receivable, ReceivableRow> = {
  read: receivable,
  add: (record) => request('receivableSave', sent(record), options),
  change: (receivableId, record) =>
    request('receivableUpdate', { ...sent(record), receivableId, updateFlag: 0 }, options),
  listed: {
    // The search also finds names that merely contain the text, so `receivablesOf` keeps exact
    // matches: "A" doesn't bring "AB".
    rows: ({ projectName }) => receivablesOf(projectName),
    // Costs one more request for each row it is called with.
    shows: ({ id }) => receivable(id),
    each: (record) => [asStored(record)],
  },
}
/**
 * Removal sends the full record too, so it can fail for its length just as a change can.
 */
export const removeReceivable = (receivableId: Id, record: Receivable) =>
  request('receivableUpdate', { ...sent(record), receivableId, updateFlag: 1 }, options)
