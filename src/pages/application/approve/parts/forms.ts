import { documentEntries } from '@/pages/service/attachments'
import { formatDate, momentOf, today } from '@/pages/service/dates'
import { entriesIn, written } from '@/pages/service/texts'
import {
  type ApplicationFieldValue,
  type ApplicationFormState,
  type ApprovalApplication,
  type Id,
  leaveTypes,
  type Submission,
  type TemplateRows,
} from '../types'
import { sealNames } from './details'
import { type FormCode, kindOf } from './models'

/** Stands where nothing was chosen: the server expects it in the values that it gets. */
const prompt = '请选择'

/** A form that nobody has touched. */
export function emptyForm(apply: FormCode): ApplicationFormState {
  const [leave, now] = [apply === 3, new Date()]
  return {
    apply,
    approvalId: '',
    daohangname: '',
    modeltype: '',
    needmoney: '',
    content: '',
    theme: '',
    modlesotList: [],
    approvalChild: '',
    apprivalStepId: '',
    apprivalSteName: '',
    approvalUserId: '',
    seeUserIdL: '',
    seeUserNum: '',
    imgUrl: [],
    fileList: [],
    reimbursement: '',
    orderTime: leave ? '' : today(),
    type: '',
    typenNme: '',
    beginDate: leave ? today() : '',
    beginTime: leave ? formatDate(now, 'hh:mm') : '',
    endDate: leave ? today() : '',
    endTime: leave ? formatDate(now, 'hh:mm') : '',
    dateCount: '',
    orderClassId: '',
    orderUrl: '',
    gongzhangname: '',
    applytypeId: '',
    preRevokeStepId: '',
  }
}

/** 7 asks for an amount, 8 doesn't; the other forms leave it empty. */
const amountCode = (model: Id | undefined) => (kindOf(model).code === 1 ? String(model) : '')

/** What a template gives to a new application. */
export function fromTemplate([first, ...rest]: TemplateRows | []): Partial<ApplicationFormState> {
  if (!first) return {}
  return {
    daohangname: first.name ?? '',
    modeltype: first.model ?? '',
    needmoney: amountCode(first.model),
    seeUserIdL: entriesIn(first.seeUseList).join(),
    seeUserNum: String(first.seeUserNum ?? ''),
    modlesotList: [first, ...rest]
      .filter((row) => written(row.filedId))
      .map((row) => ({
        modeltype: row.fileType!,
        modelname: row.filedName ?? '',
        modelcont: Number(row.fileType) > 3 ? prompt : '',
        id: row.filedId!,
        codeL: row.codeL,
        required: row.required,
      })),
  }
}

/** An application that came back to its applicant. Its first step is chosen again. */
export function fromApplication({ applytype, selectSeeUserId }: ApprovalApplication): Partial<ApplicationFormState> {
  const first = applytype[0]!
  const copies = selectSeeUserId ?? []
  const [beginTime, endTime] = [momentOf(written(first.beginTime)), momentOf(written(first.endTime))]
  const own = kindOf(first.modelNum).code
  return {
    daohangname: first.approvalName,
    approvalId: first.approvalId,
    needmoney: amountCode(first.modelNum),
    theme: written(first.theme),
    content: written(first.content),
    imgUrl: entriesIn(first.imgUrl),
    fileList: documentEntries(first.otherUrl),
    reimbursement: written(first.reimbursement),
    seeUserIdL: copies.map(({ userId }) => userId).join(),
    seeUserNum: String(copies.length),
    modlesotList: applytype
      .filter((row) => written(row.modelFiledId))
      .map((row) => ({
        modeltype: row.ttype!,
        modelname: row.tname!,
        modelcont: row.tvalue ?? '',
        id: row.modelFiledId!,
      })),
    ...(own === 3 && {
      type: first.typenameId,
      typenNme: leaveTypes[first.typenameId] ?? '',
      beginDate: beginTime.slice(0, 10),
      beginTime: beginTime.slice(11, 16),
      endDate: endTime.slice(0, 10),
      endTime: endTime.slice(11, 16),
      dateCount: written(first.dayCount),
    }),
    ...(own === 2 && {
      orderClassId: written(first.orderClassId),
      gongzhangname: sealNames(first.orderClassId),
      orderUrl: written(first.orderUrl),
      orderTime: written(first.orderTime),
    }),
  }
}

/** For a date that was taken back, the server expects the prompt, as for one that was never chosen. */
const valueOf = ({ modelcont, modeltype }: ApplicationFieldValue) =>
  [4, 7].includes(Number(modeltype)) ? modelcont || prompt : modelcont
/** The fields' values as one text; their order tells the server which is which. */
export const valueString = (fields: readonly ApplicationFieldValue[]) =>
  fields.map((field, index) => `v_${index}=${valueOf(field)}`).join('&')

function customFault({ theme, modlesotList }: ApplicationFormState): string | undefined {
  if (!theme) return '请输入流程主题'
  if (modlesotList.some((field) => field.required === 'true' && !written(field.modelcont))) return '请填写带*选项'
  const split = modlesotList.find((field) => field.modelcont.includes('&'))
  return split && `“${split.modelname}”中不能输入&符号`
}

/** What is missing or wrong in a form, as the user reads it; nothing when it can be sent. */
export function faultOf(form: ApplicationFormState): string | undefined {
  if (form.apply === 9) return customFault(form)
  const leave = form.apply === 3
  const begin = `${form.beginDate} ${form.beginTime}`
  const faults: [fault: boolean, text: string][] = [
    [!form.content, leave ? '请输入请假理由' : '请输入申请理由'],
    [form.needmoney === '7' && !form.reimbursement, '请输入申请金额'],
    [form.needmoney === '7' && !(Number(form.reimbursement) > 0), '申请金额请输入大于0的数'],
    [leave && !written(form.type), '请选择请假类型'],
    [leave && !form.dateCount, '请输入请假天数'],
    [leave && `${form.endDate} ${form.endTime}` < begin, '结束时间不能早于开始时间'],
    [form.apply === 2 && !form.orderClassId, '请选择印章种类'],
    [!written(form.apprivalStepId), '请选择提交步数'],
  ]
  return faults.find(([fault]) => fault)?.[1]
}

/** The form as the server takes it. `chosen` is the approver whom the applicant picked, `named` whom the server did. */
export function submissionOf(form: ApplicationFormState, userId: Id, chosen: Id = '', named = ''): Submission {
  return {
    modelFiledCode: form.itemvalue?.code ?? '',
    modelFiledFlag: form.itemvalue?.ziDuan ?? '',
    value: valueString(form.modlesotList),
    orderClassId: form.orderClassId,
    orderUrl: form.orderUrl,
    applytypeId: form.applytypeId,
    preRevokeStepId: form.preRevokeStepId,
    approvalId: form.approvalId,
    userId,
    content: form.content,
    seeUserL: form.seeUserIdL,
    apprivalStepId: form.apprivalStepId,
    imgUrl: form.imgUrl,
    otherUrl: JSON.stringify(form.fileList),
    type: form.type,
    beginTime: `${form.beginDate} ${form.beginTime}`,
    endTime: `${form.endDate} ${form.endTime}`,
    dayCount: form.dateCount,
    orderTime: form.orderTime,
    reimbursement: form.reimbursement,
    submitId: chosen,
    userIdCondition: named,
    theme: form.theme,
    approvalChild: form.approvalChild ?? '',
  }
}
