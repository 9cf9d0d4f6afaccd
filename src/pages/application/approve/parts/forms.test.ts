// @vitest-environment happy-dom
import { expect, it } from 'vitest'
import type { ApplicationFormState, ApprovalApplication, TemplateRows } from '../types'
import { emptyForm, faultOf, fromApplication, fromTemplate, submissionOf } from './forms'

const custom = { ...emptyForm(9), theme: '采购' }
const leave = {
  ...emptyForm(3),
  content: '体检',
  type: 1,
  dateCount: '1',
  apprivalStepId: 7,
  beginDate: '2026-03-01',
  beginTime: '09:00',
  endDate: '2026-03-01',
  endTime: '18:00',
}
const expense = { ...emptyForm(1), needmoney: '7', content: '车费', reimbursement: '12.5', apprivalStepId: 7 }
const seal = { ...emptyForm(2), content: '合同', orderClassId: '0', apprivalStepId: 7 }
const field = (modelcont: string, more = {}) => ({ modeltype: 1, modelname: '用途', modelcont, id: 1, ...more })

it.each<[fault: string | undefined, form: ApplicationFormState]>([
  [undefined, custom],
  ['请输入流程主题', { ...custom, theme: '', modlesotList: [field('', { required: 'true' })] }],
  ['请填写带*选项', { ...custom, modlesotList: [field('请选择', { required: 'true' })] }],
  ['“用途”中不能输入&符号', { ...custom, modlesotList: [field('请选择'), field('a&b')] }],
  [undefined, leave],
  ['请输入请假理由', { ...leave, content: '', type: '' }],
  ['请选择请假类型', { ...leave, type: '', dateCount: '' }],
  ['请输入请假天数', { ...leave, dateCount: '' }],
  ['结束时间不能早于开始时间', { ...leave, endTime: '08:30' }],
  [undefined, expense],
  ['请输入申请金额', { ...expense, reimbursement: '' }],
  ['申请金额请输入大于0的数', { ...expense, reimbursement: '0' }],
  [undefined, { ...expense, needmoney: '8', reimbursement: '' }],
  [undefined, seal],
  ['请选择印章种类', { ...seal, orderClassId: '' }],
  ['请选择提交步数', { ...seal, apprivalStepId: '' }],
])('finds %s', (fault, form) => {
  expect(faultOf(form)).toBe(fault)
})

it('sends choices that are untouched or taken back as the server expects them, and what the chooser handed on', () => {
  const template = fromTemplate([
    { name: '采购申请', model: 101, seeUseList: '4,5', seeUserNum: 2, fileType: 1, filedName: '物品', filedId: 1 },
    { fileType: 5, filedName: '付款', filedId: 2, required: 'true' },
  ] as unknown as TemplateRows)
  const form = { ...custom, ...template, itemvalue: { code: 'C1', ziDuan: 'v' }, imgUrl: ['a.png', 'b.png'] }
  form.modlesotList = [...form.modlesotList, field('', { modeltype: 4 })]
  expect(submissionOf(form, 3, 8)).toMatchObject({
    value: 'v_0=&v_1=请选择&v_2=请选择',
    modelFiledCode: 'C1',
    modelFiledFlag: 'v',
    seeUserL: '4,5',
    submitId: 8,
    beginTime: ' ',
    endTime: ' ',
    otherUrl: '[]',
  })
})

it('opens a returned application with everything but its first step', () => {
  const row = {
    modelNum: 0,
    typenameId: 4,
    approvalName: '请假申请',
    content: '回家',
    imgUrl: '',
    otherUrl: 'no list',
    beginTime: '2026-05-06 09:00:00',
    // At midnight.
    endTime: '2026-05-07',
    dayCount: 2,
    reimbursement: 'undefined',
  }
  const answer = { applytype: [row], selectSeeUserId: [{ userId: 4 }] } as unknown as ApprovalApplication
  expect({ ...emptyForm(3), ...fromApplication(answer) }).toMatchObject({
    type: 4,
    typenNme: '年假',
    beginDate: '2026-05-06',
    beginTime: '09:00',
    endDate: '2026-05-07',
    endTime: '00:00',
    dateCount: '2',
    imgUrl: [],
    fileList: [],
    reimbursement: '',
    seeUserIdL: '4',
    seeUserNum: '1',
    apprivalStepId: '',
  })
})
