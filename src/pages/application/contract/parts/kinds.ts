/** What differs between the pages of purchase and of sale contracts. */
export const contractKinds = {
  purchase: {
    flag: 0,
    noun: '采购合同',
    home: 'pages/application/contract/purchase_contract_home',
    detail: 'pages/application/contract/purchase_contract_detail',
    form: 'pages/application/contract/purchase_contract_new',
  },
  sale: {
    flag: 1,
    noun: '销售合同',
    home: 'pages/application/contract/sale_contract_home',
    detail: 'pages/application/contract/sale_contract_detail',
    form: 'pages/application/contract/sale_contract_new',
  },
} as const

export type ContractKind = (typeof contractKinds)[keyof typeof contractKinds]
