export const followStates = ['待跟进', '跟进中', '已签约'] as const
