/*
 * Opens a task by id and two task lists by type and title; the task comes again in `opened`, with
 * a tap on top.
 */
import type { AreaPlaces } from './index'

const area = 'pages/application/task'

export default {
  pages: [
    { route: `${area}/task_details`, values: { id: 1 } },
    { route: `${area}/memake_task_List`, values: { type: 0, name: '普通任务列表' } },
    { route: `${area}/chaosong_task`, values: { type: 0, name: '抄送给我普通任务' } },
  ],
  opened: [
    { route: `${area}/task_details`, values: { id: 1 }, taps: ['增加计划'] },
    { route: `${area}/build_task`, taps: ['任务类型'] },
  ],
} satisfies AreaPlaces
