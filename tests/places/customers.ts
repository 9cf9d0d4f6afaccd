/*
 * Gives the customer pages the ids, starting pages and taps that they need, for index.ts to merge
 * with the other areas. A `pages` entry counts only if its route equals a built page's path letter
 * for letter, so odd spellings must stay. Of two such entries for one route the first wins, while
 * `opened` keeps repeats.
 */
import type { AreaPlaces } from './index'

const area = 'pages/application/crm/customer'
const customer = { id: 15 }
/**
 * Also the page from which three pickers are reached, so other values here move those too.
 */
const form = { route: `${area}/BuildCustomer`, values: customer }
const card = { route: `${area}/Customerdetails`, values: customer }
const model = { route: `${area}/editkehumodel`, values: { modelid: 1 } }

export default {
  pages: [
    card,
    form,
    model,
    { route: `${area}/custome_Dteail`, values: customer },
    { route: `${area}/follow_detail`, from: card, taps: ['周明远'] },
    { route: `${area}/follow_record`, values: customer },
    { route: `${area}/optionhome`, from: form, taps: ['采购品类'] },
    { route: `${area}/RelationName`, from: form, taps: ['添加跟进人'] },
    { route: `${area}/kehucompany`, from: form, taps: ['公司名称'] },
    { route: `${area}/addmodeledit`, from: model, taps: ['采购品类'] },
    { route: `${area}/attributename`, from: model, taps: ['采购品类', '表单类型'] },
  ],
  opened: [
    { route: `${area}/customer`, taps: ['管理'] },
    { route: `${area}/customer`, taps: ['管理', '新建分类'] },
    { ...form, taps: ['下次拜访'] },
    { route: `${area}/BuildCustomer`, values: { modelid: 1 } },
  ],
  staff: [{ route: `${area}/kehumodel` }, card],
} satisfies AreaPlaces
