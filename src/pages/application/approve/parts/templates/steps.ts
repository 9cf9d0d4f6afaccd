import type { TemplateStepRow } from '../../types'

/** How a step finds its approver, as lists of steps say it. */
export const approverText = ({ flag, userName }: Pick<TemplateStepRow, 'flag' | 'userName'>) =>
  ['上级部门领导审批', `审批人：${userName ?? ''}`, '职能岗位审批'][Number(flag)]
