import type { AreaPlaces } from './index'

const approve = 'pages/application/approve'
const purchase = { route: `${approve}/apply` }

export default {
  pages: [
    { route: `${approve}/Regionaltravel`, values: { approvalId: 5, needmoney: 7 } },
    { route: `${approve}/askleave`, values: { approvalId: 3 } },
    { route: `${approve}/regionalseal`, values: { approvalId: 7 } },
    { route: `${approve}/custom`, from: purchase, taps: ['采购申请'] },
    { route: `${approve}/cuschoosehome`, from: purchase, taps: ['采购申请', '用途'] },
    { route: `${approve}/torefer`, from: purchase, taps: ['用章申请', '提交到'] },
    { route: `${approve}/approve_apply_chaosongList`, values: {}, from: purchase, taps: ['请假申请', '抄送人'] },
    { route: `${approve}/approve_process_byme`, values: { applytypeId: 19, chooseback: 2 } },
    { route: `${approve}/approve_process_custombyme`, values: { applytypeId: 20, chooseback: 1 } },
    { route: `${approve}/approve_process_leavebyme`, values: { applytypeId: 15, chooseback: 1 } },
    { route: `${approve}/approve_process_sealbyme`, values: { applytypeId: 21, chooseback: 1 } },
    { route: `${approve}/approve_process_description`, values: { applytypeId: 20 } },
    { route: `${approve}/approve_process_desnew`, values: { applytypeId: 3 } },
    { route: 'pages/application/publichao/public_home', values: { type: 1 } },
  ],
  opened: [
    { route: `${approve}/askleave`, values: { approvalId: 3 }, taps: ['开始日期'] },
    { route: `${approve}/regionalseal`, values: { approvalId: 7 }, taps: ['印章种类'] },
    { route: `${approve}/needapprove`, taps: ['全部类型'] },
    { route: `${approve}/approve_process_byme`, values: { applytypeId: 19, chooseback: 2 }, taps: ['驳回'] },
  ],
  staff: [
    { route: `${approve}/approve` },
    { route: `${approve}/approve_process_custombyme`, values: { applytypeId: 22, chooseback: 1 } },
    { route: `${approve}/approve_process_leavebyme`, values: { applytypeId: 15, chooseback: 1 } },
  ],
} satisfies AreaPlaces
