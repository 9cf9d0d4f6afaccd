import type { AreaPlaces } from './index'

const area = 'pages/application/crm/client'
const project = { id: 12 }
const form = { route: `${area}/new_client`, values: project }
const customer = { route: 'pages/application/crm/customer/BuildCustomer', values: { modelid: 1 } }

export default {
  pages: [
    form,
    { route: `${area}/client_detail`, values: project },
    { route: `${area}/customer_people`, from: form, taps: ['客户'] },
    { route: `${area}/addcustomer_people`, from: form, taps: ['客户', '许文清'] },
    { route: `${area}/follow_people`, from: form, taps: ['跟进人'] },
    { route: `${area}/addfollow_people`, from: form, taps: ['跟进人', '林小雨'] },
    { route: 'pages/application/crm/customer/Client_List', from: customer, taps: ['项目案例'] },
  ],
  opened: [
    { route: `${area}/client`, values: { customerclient: 1 } },
    { route: `${area}/customer_people`, from: form, taps: ['客户', '选项'] },
  ],
  staff: [{ route: `${area}/client` }, form],
} satisfies AreaPlaces
