/*
 * Walks through changing a saved approval template, making a new one and editing a form model. The
 * ways grow tap by tap: from `fresh`, two taps lead to the steps, three to the introduction and
 * four to the choice of who gets a copy. A label that changes early on therefore has to change in
 * the longer lists too.
 */
import type { AreaPlaces } from './index'

const approve = 'pages/application/approve'
/**
 * Start of the `approve_update` pages and a place of its own, so another `approvalId` moves them
 * together.
 */
const saved = { route: `${approve}/approve_admin_updateintroduce`, values: { approvalId: 3 } }
/** A picker that begins a new template with a step. */
const fresh = { route: `${approve}/approve_admin_people`, values: { id: 4, contentinput: '财务审核' } }
/**
 * Spread in `opened` with one tap; `approve_by_field` lies one tap further on the same model.
 */
const model = { route: `${approve}/approve_by_assets`, values: { Modelid: 101 } }

export default {
  pages: [
    saved,
    { route: `${approve}/approve_update_name`, from: saved, taps: ['名称'] },
    { route: `${approve}/approve_update_by`, from: saved, taps: ['审批步骤'] },
    { route: `${approve}/approve_update_introduce`, from: saved, taps: ['介绍'] },
    { route: `${approve}/approve_update_chaosongList`, from: saved, taps: ['抄送人'] },
    fresh,
    { route: `${approve}/approve_admin_by`, from: fresh, taps: ['白雪', '确认'] },
    { route: `${approve}/approve_admin_introduce`, from: fresh, taps: ['白雪', '确认', '下一步'] },
    { route: `${approve}/approve_admin_chaosongList`, from: fresh, taps: ['白雪', '确认', '下一步', '抄送人'] },
    { route: `${approve}/stepshenpi_people`, from: saved, taps: ['审批步骤', '添加审批步骤', '审批人'] },
    { route: `${approve}/approve_admin_chaosongpeople`, values: { id: 4, seeUserIdL: '29' } },
    model,
    { route: `${approve}/approve_by_field`, from: model, taps: ['付款方式', '字段类型'] },
  ],
  opened: [
    { route: `${approve}/approve_admin_by`, from: fresh, taps: ['白雪'] },
    { route: `${approve}/approve_update_by`, from: saved, taps: ['审批步骤', '添加审批步骤'] },
    { route: `${approve}/approve_admin_buildlabel`, taps: ['添加分类'] },
    { route: 'pages/application/crm/case/case', taps: ['修改'] },
    { ...model, taps: ['付款方式'] },
  ],
  staff: [{ route: `${approve}/approve_admin` }],
} satisfies AreaPlaces
