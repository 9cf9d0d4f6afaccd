/*
 * Lists, reads and writes the fixed assets of the current user's company. Adding, changing and
 * deleting share one body, built by `sent`. Deleting is a change with another flag, so it needs
 * the asset's fields as well as its id.
 */
import { currentUser } from '@/pages/service/currentUser'
import { today } from '@/pages/service/dates'
import { pagedEndpoint } from '@/pages/service/pagedEndpoint'
import type { Id } from '@/pages/service/people'
import type { RecordStore } from '@/pages/service/recordForm'
import { ask, Gone, request } from '@/pages/service/request'
import type { AssetFields, AssetRow } from './types'

const pages = pagedEndpoint('appAssetreceivableList', {
  page: 'pageNum',
  pages: 'result.page.pages',
  rows: 'result.assertList',
})
export function assets(page: number, condition: string) {
  const { com_Id: comid, user_id: userId } = currentUser()
  return pages(page, { comid, condition, userId })
}

export async function asset(assetId: Id) {
  const found = (await ask('assetReceivableDetial', { userId: currentUser().user_id, assetId }))?.asset
  if (!found) throw new Gone('该资产不存在')
  return found
}

/**
 * A change sends these too, so `creId` and `creTime` then name the current user and today.
 */
const sent = (fields: AssetFields) => {
  const { com_Id: comid, user_id: creId } = currentUser()
  return { ...fields, comid, creId, creTime: today(), assertsSNum: '' } as const
}

const change = (receivableId: Id, fields: AssetFields, updateFlag: 0 | 1) =>
  request('AssetreceivableUpdate', { ...sent(fields), updateFlag, receivableId })
/**
 * Listed rows carry few fields, so `shows` reads the whole asset by its id.
 */
export const assetStore: RecordStore<AssetFields, AssetRow> = {
  read: asset,
  add: (fields) => request('assetSave', sent(fields)),
  change: (id, fields) => change(id, fields, 0),
  listed: { rows: ({ assertsName }) => assets(0, assertsName), shows: ({ id }) => asset(id) },
}
export const removeAsset = (id: Id, fields: AssetFields) => change(id, fields, 1)
