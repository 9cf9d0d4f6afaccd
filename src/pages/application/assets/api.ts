import { currentUser } from '@/pages/service/currentUser'
import { today } from '@/pages/service/dates'
import { pagedEndpoint } from '@/pages/service/pagedEndpoint'
import type { Id } from '@/pages/service/people'
import { ask, Refusal, request } from '@/pages/service/request'
import type { AssetFields } from './types'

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
  if (!found) throw new Refusal('该资产不存在', 200, {})
  return found
}

const written = (fields: AssetFields) => {
  const { com_Id: comid, user_id: creId } = currentUser()
  return { ...fields, comid, creId, creTime: today(), assertsSNum: '' } as const
}

export const addAsset = (fields: AssetFields) => request('assetSave', written(fields))
/** Changes an asset, or deletes it. */
export const changeAsset = (receivableId: Id, fields: AssetFields, updateFlag: 0 | 1 = 0) =>
  request('AssetreceivableUpdate', { ...written(fields), updateFlag, receivableId })
