import { currentUser } from '@/pages/service/currentUser'
import type { Id } from '@/pages/service/people'
import { ask, onlyZero, Refusal, request } from '@/pages/service/request'
import { joinItems } from './parts/items'
import type { ItemKind, PositionFields, PositionRecord } from './types'

const company = () => currentUser().com_Id

export const isPosition = ({ flag }: Pick<PositionRecord, 'flag'>): boolean => Number(flag) === 1

/** The company's positions under their headings. */
export const positions = async () => (await ask('resposibileList', { comid: company() }))?.responsibleList ?? []

/** The positions whose name holds the text, for choosing one. */
export const postsNamed = async (condition: string) =>
  ((await ask('resposibileList', { comid: company(), condition }))?.responsibleList ?? []).filter(isPosition)

export async function position(responsibileId: Id) {
  const [found] = (await ask('resposibileContentList', { responsibileId }))?.resList ?? []
  if (!found) throw new Refusal('该岗位不存在', 200, {})
  return found
}

const written = (fields: PositionFields) => ({ ...fields, comid: company(), userId: currentUser().user_id })

/** Adds a position, or changes the one with this id. */
export const savePosition = (responsibileId: Id | undefined, fields: PositionFields) =>
  responsibileId === undefined
    ? request('saveRespon', written(fields), { refused: '添加失败' })
    : request('updaterespose', { ...written(fields), responsibileId, flag: 0 }, { refused: '修改失败' })

export const removePosition = ({ id, responseName, asresponsibileNum, pid }: PositionRecord) =>
  request(
    'updaterespose',
    {
      ...written({ responseName, responsibileNum: asresponsibileNum, pid, responseDescribe: '', postDescribe: '' }),
      responsibileId: id,
      flag: 1,
    },
    { accept: onlyZero, refused: '该岗位下面有职责请您先删除' },
  )

/** Replaces one list of a position's items. */
export const saveItems = (responsibileId: Id, flag: ItemKind, texts: readonly string[]) =>
  request(
    'postsaveContent',
    { flag, ...joinItems(texts), responsibileId, userId: currentUser().user_id },
    { method: 'FORM' },
  )
