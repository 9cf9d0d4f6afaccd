/*
 * Keeps the stock of a company: its warehouses, the articles in them and the documents that book
 * articles in or out. Lists are paged and tied to the current company, while a single article or
 * document is read by id and throws `Gone` if the server has none. The two stores also say how to
 * find a new record in the lists and how to bring it into the shape of the form for comparison.
 * Amounts, prices and article ids travel as comma-joined texts whose positions belong together.
 */
import { currentUser } from '@/pages/service/currentUser'
import { demandListed, pagedEndpoint } from '@/pages/service/pagedEndpoint'
import { type Id, sameId } from '@/pages/service/people'
import type { RecordStore } from '@/pages/service/recordForm'
import { ask, Gone, onlyZero, request } from '@/pages/service/request'
import type { Addition } from '@/pages/service/storeOnce'
import { entriesIn, written } from '@/pages/service/texts'
import type {
  CommodityFields,
  DocumentFilters,
  OfferedCommodity,
  StockCommodity,
  StockDocument,
  StockDocumentDetail,
  StockDocumentLine,
  StockFlag,
  StockFormState,
} from './types'

const company = () => currentUser().com_Id
/**
 * Shared by all three lists below, which number their pages and wrap their rows in the same way.
 */
const words = {
  page: 'pageCurrent',
  pages: 'result.taretList.page.pages',
  rows: 'result.taretList.stockProjectList',
  lastIsCount: true,
} as const

export const warehouses = async () => (await ask('stockList', { comid: company() }))?.stockt ?? []
export const addWarehouse = (name: string) => request('saveStock', { name, comid: company() })
export const changeWarehouse = (id: Id, name: string, flag: 0 | 1 = 0) => request('updateStock', { name, flag, id })

const heldPages = pagedEndpoint('stockProjectList', words)
/** What a warehouse holds; what all of them hold without one. */
export const commodities = (page: number, condition: string, stockId: Id = '') =>
  heldPages(page, { condition, comid: company(), code: '', flag: 0, stockId })

const offeredPages = pagedEndpoint('stockProjectListN', words)
/** What a document of this kind can name. */
export const offered = (page: number, code: StockFlag, condition: string, stockId: Id) =>
  offeredPages(page, { condition, comid: company(), code, stockId })

export async function commodity(stockProjectDetialId: Id) {
  // An answer that lacks any of these levels ends as an empty list, and so as `Gone`.
  const [found] = (await ask('stockProjectDetial', { stockProjectDetialId }))?.targetListDetail?.projectDetial ?? []
  return found ?? gone('该商品不存在')
}

type CommodityForm = CommodityFields & Pick<StockCommodity, 'stockId'>
async function commodityChange(stockProjectId: Id, form: CommodityForm, code: 0 | 1): Promise<void> {
  // The lists are searched by the stored name and warehouse. The form may already carry a new
  // name, under which they would not find the article.
  const { projectName, stockId } = await commodity(stockProjectId)
  const missing = '该商品不存在'
  const held = (page: number) => commodities(page, projectName, stockId)
  const known = (page: number) => offered(page, 0, projectName, '')
  // An article that was never booked in is known, but no warehouse holds it.
  await demandListed(stockProjectId, held, missing).catch(() => demandListed(stockProjectId, known, missing))
  // `code` 0 changes the article and 1 deletes it; a deletion sends the form's fields too.
  await request('updateStockSupplier', { ...form, stockProjectId, code })
}
export const commodityStore: RecordStore<CommodityForm, OfferedCommodity, StockCommodity> = {
  read: commodity,
  add(form) {
    // It lies in no warehouse before it comes in.
    const { stockId: _, ...fields } = form
    return request('saveStockSupplier', { ...fields, comid: company() })
  },
  change: (id, form) => commodityChange(id, form, 0),
  listed: {
    rows: ({ projectName }) => offered(0, 0, projectName, ''),
    // `add` sends no warehouse, so the stored article is shown without one as well.
    shows: async ({ id }) => ({ ...(await commodity(id)), stockId: undefined }),
  },
}
export const removeCommodity = (id: Id, form: CommodityForm) => commodityChange(id, form, 1)

const documentPages = pagedEndpoint('stockProjectInList', words)
/**
 * `code` 0 asks for the documents that stand, 1 for the voided ones.
 */
export const documents = (page: number, flag: StockFlag | '', code: 0 | 1, filters: DocumentFilters) =>
  documentPages(page, { ...filters, flag, comid: company(), code })

export async function document(stockNotesId: Id) {
  const answer = (await ask('stockProjectInDetial', { stockId: '', stockNotesId }))?.taretList
  const [head] = answer?.stockProjectList ?? []
  // Without a head there is no document; a head without lines is still one, with an empty list.
  return head ? { head, total: answer.privace, lines: answer.stockProjectInList ?? [] } : gone('该单据不存在')
}

/** An explanation of any length travels in the address, which not every server takes. */
const tooLong = '内容过长，请精简说明'

/** Books a document: all its lines or none. */
function book(flag: StockFlag, form: StockFormState) {
  const { com_Id: comid, user_id: userId } = currentUser()
  // `flag` 0 books goods in and any other value books them out. A price is sent only for goods
  // coming in. The statuses 414 and 431 mean that the address or the headers were too long, so
  // both ask for a shorter explanation.
  return request(
    'saveStockProject',
    {
      stockId: form.cangkuid,
      stockTime: form.gourutime,
      stockUserId: form.rukupeopleid,
      recipientUserId: form.jieshoupeopleid,
      remark: form.rukuexplain,
      imgUrl: form.imgUrl,
      userId,
      flag,
      comid,
      stockSupplierId: form.rukucommodityid,
      stockSupplierNum: form.rukucommoditynum,
      ...(!flag && { stockSupplierPrice: form.rukucommodityprice }),
    },
    { accept: onlyZero, refused: flag ? '出库失败' : '入库失败', failed: { 414: tooLong, 431: tooLong } },
  )
}

/**
 * Brings typed and stored amounts to one spelling: "2.0" and "3" give "2,3", just as the numbers 2
 * and 3 do. An empty text counts as 0.
 */
const amounts = (values: readonly (string | number)[]) => values.map(Number).join()
export const documentStore = (flag: StockFlag): Addition<StockFormState, StockDocument> => ({
  add: (form) => book(flag, form),
  listed: {
    // Looks among the documents that stand, by warehouse and both people; the empty `creTime`
    // leaves the day out of the search.
    rows: ({ cangkuid: stockId, rukupeopleid: stockUserId, jieshoupeopleid: manageId }) =>
      documents(0, flag, 0, { creTime: '', stockId, stockUserId, manageId }),
    async shows({ id }) {
      // The lines come only with the full document, so each one to be compared costs a request of
      // its own.
      const { head, lines } = await document(id)
      // The keys are those of the form. Goods going out have no price here, because `book` sends
      // none for them.
      return {
        gourutime: written(head.stockTime).slice(0, 10),
        rukuexplain: head.remark,
        imgUrl: entriesIn(head.imgUrl),
        rukucommodityname: lines.map(({ projectName }) => projectName).join(),
        rukucommoditynum: amounts(lines.map(({ pnumber }) => pnumber)),
        rukucommodityprice: flag ? undefined : amounts(lines.map(({ projectRealPrice }) => projectRealPrice)),
      }
    },
    // The form's amounts go through `amounts` like the stored ones; otherwise a typed "2.0" would
    // differ from a stored 2.
    each: (form) => [
      {
        ...form,
        rukucommoditynum: amounts(form.rukucommoditynum.split(',')),
        rukucommodityprice: amounts(form.rukucommodityprice.split(',')),
      },
    ],
  },
})

/** Voids a document: the server takes back what it had stored of it. */
export function voidDocument(stoceNoteId: Id, flag: StockFlag, stockId: Id, lines: readonly StockDocumentLine[]) {
  // Every list is built from the same lines in the same order: ids 7 and 9 with amounts 2 and 5
  // give "7,9" and "2,5". Leaving a line out of one list would shift amounts to other articles.
  const joined = (field: 'id' | 'pnumber' | 'projectPrice') => lines.map((line) => line[field]).join()
  return request(
    'deleteStockProject',
    {
      stockId,
      stockTime: '',
      stockUserId: '',
      recipientUserId: '',
      remark: '',
      imgUrl: '',
      userId: currentUser().user_id,
      flag,
      comid: '',
      stoceNoteId,
      stockSupplierId: joined('id'),
      stockSupplierNum: joined('pnumber'),
      stockSupplierPrice: joined('projectPrice'),
    },
    { accept: onlyZero, refused: '操作失败' },
  )
}

/** Whether a document stands among the voided ones. */
export async function isVoided(id: Id, flag: StockFlag, head: StockDocumentDetail) {
  // The first ten characters of the stock time, its day, narrow the voided documents together with
  // the warehouse; the id then decides.
  const creTime = written(head.stockTime).slice(0, 10)
  const filters = { creTime, stockId: head.stockId ?? '', stockUserId: '', manageId: '' }
  return Boolean((await documents(0, flag, 1, filters)).rows?.some((row) => sameId(row.id, id)))
}

/**
 * May stand below its users, as they call it only once the module has loaded. Its type `never`
 * lets it end an expression such as `found ?? gone(…)` without widening the result.
 */
const gone = (message: string): never => {
  throw new Gone(message)
}
