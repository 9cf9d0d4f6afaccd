import { entriesIn, written } from '@/pages/service/texts'
import type { Id, TemplateRows } from '../../types'
import { typeName } from './fieldTypes'
import type { ModelFieldRow, TemplateEditFormState, TemplateModel } from './types'

/** The server may leave out the names of the fixed models. */
const fixedNames: Record<string, string> = { 0: '请假模板', 5: '用章模板', 7: '报销模板', 8: '通用模板' }

/** A saved template as its edit page holds it; empty until it has arrived. */
export function editForm(approvalId: Id, template?: TemplateRows[0]): TemplateEditFormState {
  const name = written(template?.name)
  const copies = entriesIn(template?.seeUseList)
  return {
    approvalId,
    processname: name,
    savedname: name,
    processtype: template?.model ?? '',
    modelname: written(template?.modelName) || (fixedNames[String(template?.model)] ?? ''),
    content: written(template?.processIntroduce),
    lableid: template?.processLabel ?? '',
    lablename: written(template?.labeName),
    seeUserIdL: copies.join(),
    chaosongnumber: Number(template?.seeUserNum) || copies.length,
    stepNum: Number(template?.stepNum) || 0,
    updateintroduce: 1,
  }
}

/** What the fields of stored models count towards. */
export const countNames: Record<string, string> = { 1: '请假', 2: '调休', 3: '加班', 4: '出差' }

/** A model as its editor holds it; each row of the server also tells the model itself. */
export function modelForm(rows: readonly ModelFieldRow[] = []): TemplateModel {
  const [first] = rows
  return {
    modelName: written(first?.modelName),
    imageurl: written(first?.imgUrl) || '../../../static/img/app/pic.png',
    code: first?.code ?? '',
    // Numbers of fields and options are places, which change when another goes.
    fields: rows.map(({ name, type, filecode, chooseList }) => ({
      fileName: name ?? '',
      fileUrl: '',
      filetype: Number(type),
      filetypename: typeName(type),
      // An empty list tells nothing either: sent back, it would take the options away.
      chooseList: chooseList?.length ? chooseList.map(({ name }) => ({ name: name ?? '' })) : undefined,
      filecode: Number(filecode) === 1 ? 1 : 0,
    })),
  }
}
