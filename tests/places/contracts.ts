import type { AreaPlaces } from './index'

const area = 'pages/application/contract'

export default {
  pages: [
    { route: `${area}/purchase_contract_detail`, values: { contractid: 13 } },
    { route: `${area}/sale_contract_detail`, values: { contractid: 22 } },
    { route: `${area}/purchase_contract_new`, values: { contractid: 13 } },
  ],
} satisfies AreaPlaces
