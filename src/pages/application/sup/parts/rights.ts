/** Who may change suppliers, and who commodities: each right stands under the menu entry of its own list. */
export const rights = {
  suppliers: {
    entryPage: 'pages/application/sup/supplier/show_suppliers',
    code: 'CDBH00010001',
    refusal: '您没有供应商管理权限',
  },
  commodities: {
    entryPage: 'pages/application/sup/commodity/show_commodity',
    code: 'CDBH00011001',
    refusal: '您没有商品管理权限',
  },
} as const
