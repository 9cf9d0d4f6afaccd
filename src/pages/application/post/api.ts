import { currentUser } from '@/pages/service/currentUser'
import type { Id } from '@/pages/service/people'
import type { Change, RecordStore } from '@/pages/service/recordForm'
import { ask, Gone, onlyZero, request } from '@/pages/service/request'
import { itemsOf, joinItems } from './parts/items'
import type { ItemKind, PositionDetail, PositionFields, PositionItems, PositionRecord } from './types'

const company = () => currentUser().com_Id

export const isPosition = ({ flag }: Pick<PositionRecord, 'flag'>): boolean => Number(flag) === 1

/** The company's positions under their headings. */
export const positions = async () => (await ask('resposibileList', { comid: company() }))?.responsibleList ?? []

/** The positions whose name holds the text, for choosing one. */
export const postsNamed = async (condition: string) =>
  ((await ask('resposibileList', { comid: company(), condition }))?.responsibleList ?? []).filter(isPosition)

export async function position(responsibileId: Id) {
  const [found] = (await ask('resposibileContentList', { responsibileId }))?.resList ?? []
  if (!found) throw new Gone('该岗位不存在')
  return found
}

const sent = (fields: PositionFields) => ({ ...fields, comid: company(), userId: currentUser().user_id })

export const positionStore: RecordStore<PositionFields, PositionRecord, PositionDetail> = {
  read: position,
  add: (fields) => request('saveRespon', sent(fields), { refused: '添加失败' }),
  change: (responsibileId, fields) =>
    request('updaterespose', { ...sent(fields), responsibileId, flag: 0 }, { refused: '修改失败' }),
  listed: { rows: ({ responseName }) => postsNamed(responseName), shows: ({ id }) => position(id) },
}

export const removePosition = ({ id, responseName, asresponsibileNum, pid }: PositionRecord) =>
  request(
    'updaterespose',
    {
      ...sent({ responseName, responsibileNum: asresponsibileNum, pid, responseDescribe: '', postDescribe: '' }),
      responsibileId: id,
      flag: 1,
    },
    { accept: onlyZero, refused: '该岗位下面有职责请您先删除' },
  )

/** One list of a position's items, which is stored whole. Without `items` the server hasn't told them. */
export const itemStore = (flag: ItemKind): Change<PositionItems, { items: PositionItems['items'] | undefined }> => ({
  read: async (id) => ({ items: itemsOf(await position(id), flag) }),
  change: (responsibileId, { items }) =>
    request(
      'postsaveContent',
      { flag, ...joinItems(items), responsibileId, userId: currentUser().user_id },
      { method: 'FORM' },
    ),
})
