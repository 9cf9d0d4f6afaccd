/*
 * Registers the endpoints for warehouses, articles and stock documents. An article describes
 * goods, a holding is its quantity in one warehouse, and quantities change through documents:
 * sentLines checks what was sent, book moves the goods, and voidDocument moves them back. Lists
 * are built by held or known and shaped by commodity, whose id may be a holding's or an article's;
 * named turns either back into the article. Quantities and prices stay decimal strings, and sums
 * go through the decimals helpers.
 */
import { multiply, round, sum } from '../../src/pages/service/decimals.ts'
import type {
  CommodityFields,
  StockCommodity,
  StockDocument,
  StockDocumentLine,
  StockFlag,
} from '../../src/pages/application/stock/types.ts'
import {
  type Call,
  endpoint,
  gone,
  menuEntry,
  ok,
  ownRecord,
  pageOf,
  people,
  personOf,
  refuse,
  type Stored,
  transaction,
} from '../core/index.ts'
import {
  type Article,
  articles,
  book,
  type Document,
  documentOf,
  documents,
  freeNumber,
  type Holding,
  holdings,
  type Line,
  nameOf,
  priceOf,
  voidDocument,
  warehouseOf,
  warehouses,
} from './stock/register.ts'
import './stock/seeds.ts'

menuEntry('stock', { name: '库存管理', icon: 'warehouse', requestAddr: 'pages/application/stock/stock_allhome' })

endpoint('stockList', (call) => ok({ stockt: warehouses.where({ comId: call.number('comid') }) }))

/**
 * Returns the trimmed name, or refuses when it is empty or another warehouse of the company has
 * it. Passing own lets a warehouse keep its name when it is saved again.
 */
function freeName(comId: number, text: string, own = 0): string {
  const name = text.trim() || refuse('请输入仓库名称')
  if (warehouses.find((other) => other.comId === comId && other.name === name && other.id !== own)) {
    refuse('已有同名仓库')
  }
  return name
}
endpoint('saveStock', (call) => {
  const comId = call.number('comid')
  warehouses.add({ comId, name: freeName(comId, call.text('name')) })
  return ok()
})
// Flag 1 deletes the warehouse, other values rename it.
endpoint('updateStock', (call) => {
  const { id, comId } = warehouseOf(call.text('id'))
  if (call.number('flag') !== 1) warehouses.patch(id, { name: freeName(comId, call.text('name'), id) })
  else if (holdings.find(({ stockId, quantity }) => stockId === id && Number(quantity) > 0)) {
    refuse('该仓库还有库存，不能删除')
  } else {
    // Holdings stay behind with quantity 0 once their goods have left, so they go together with
    // the warehouse. Documents that name it can't be voided afterwards.
    transaction(() => {
      holdings.removeWhere({ stockId: id })
      warehouses.remove(id)
    })
  }
  return ok()
})

/** An article as requests answer it, in one warehouse or wherever it lies. */
const commodity = (id: number, article: Stored<Article>, held: Holding[]): StockCommodity => ({
  ...article,
  id,
  stockId: held[0]?.stockId ?? '',
  stockName: [...new Set(held.map(({ stockId }) => nameOf(stockId)))].join('、'),
  projectNum: sum(held.map(({ quantity }) => quantity)),
})

/**
 * An empty text fits every article, so a request without a condition isn't narrowed.
 */
const fits = ({ projectName, projectNumber, projectModel }: CommodityFields, text: string) =>
  [projectName, projectNumber, projectModel].some((one) => one.includes(text))

/** What a warehouse holds, or without one what all of the company's do; the newest article first. */
function held(call: Call<'comid' | 'stockId' | 'condition'>): StockCommodity[] {
  // Warehouse 0 stands for all of them.
  const [comId, warehouse, text] = [call.number('comid'), call.number('stockId'), call.text('condition').trim()]
  return holdings
    .where(({ stockId }) => !warehouse || stockId === warehouse)
    .flatMap((holding) => {
      // A holding can rely on its article: deleting an article marks it gone and keeps the record.
      const article = articles.get(holding.articleId)!
      // The row carries the holding's id, so a later request that sends it back names the
      // warehouse as well as the article.
      return article.comId === comId && fits(article, text) ? commodity(holding.id, article, [holding]) : []
    })
    .toReversed()
}

/** All that can come in, each with what there is of it in the warehouse. */
function known(call: Call<'comid' | 'stockId' | 'condition'>): StockCommodity[] {
  const [warehouse, text] = [call.number('stockId'), call.text('condition').trim()]
  return articles
    .where({ comId: call.number('comid') })
    .filter((article) => !article.gone && fits(article, text))
    .map((article) => {
      const here = ({ articleId, stockId }: Holding) =>
        articleId === article.id && (!warehouse || stockId === warehouse)
      // Here the id is the article's own, as goods coming in may have no holding yet.
      return commodity(article.id, article, holdings.where(here))
    })
    .toReversed()
}

endpoint('stockProjectList', (call) => {
  const { rows, pages } = pageOf(held(call), call.number('pageCurrent'))
  return ok({ taretList: { stockProjectList: rows, page: { pages } } })
})
endpoint('stockProjectListN', (call) => {
  // Code 1 serves goods going out and leaves out empty holdings; otherwise come the articles that
  // can be received. conutV suggests the next number: after KC0007 it is KC0008.
  const found = call.number('code') === 1 ? held(call).filter(({ projectNum }) => Number(projectNum) > 0) : known(call)
  const { rows, pages } = pageOf(found, call.number('pageCurrent'))
  return ok({ taretList: { stockProjectList: rows, page: { pages }, conutV: freeNumber(call.number('comid')) } })
})

/** The article that an id names, by itself or in a warehouse. */
function named(id: string): { article: Stored<Article>; holding: Stored<Holding> | undefined } {
  // Holdings are tried first. If none has this id, it is taken as an article's.
  const holding = holdings.get(id)
  const article = articles.get(holding?.articleId ?? id)
  if (!article) return gone('该商品不存在')
  return article.gone ? gone(`${article.projectName}已删除`) : { article, holding }
}

endpoint('stockProjectDetial', (call) => {
  const { article, holding } = named(call.text('stockProjectDetialId'))
  // A holding's id gives the quantity in its warehouse, an article's id the total over all
  // warehouses.
  const found = holding ? [holding] : holdings.where({ articleId: article.id })
  return ok({ targetListDetail: { projectDetial: [commodity((holding ?? article).id, article, found)] } })
})

/**
 * Serves both as the blank article below and as the list of fields taken from a request; comId and
 * gone are not among them.
 */
const fields = [
  ...(['projectNumber', 'projectName', 'projectSpec', 'projectModel'] as const),
  ...(['projectBrand', 'projectParameter', 'projectAddr', 'projectPrice'] as const),
]
/**
 * Gives a new article an empty string for each field the request left out. fits calls includes on
 * three of them and would throw on undefined.
 */
const nothing = Object.fromEntries(fields.map((field) => [field, ''])) as unknown as CommodityFields

/**
 * Checks an article's fields before they are stored. Several articles may go without a number, and
 * a deleted article no longer blocks its own; own keeps an article from clashing with itself.
 */
function written(call: Call<keyof CommodityFields>, comId: number, own = 0) {
  if (!call.text('projectName').trim()) refuse('请输入商品名称')
  const number = call.text('projectNumber').trim()
  const taken = articles.find(
    ({ id, comId: owner, projectNumber, gone }) =>
      owner === comId && id !== own && !gone && number !== '' && projectNumber === number,
  )
  if (taken) refuse(`编号${number}已被使用，可改为${freeNumber(comId)}`)
  return call.sent(...fields)
}

endpoint('saveStockSupplier', (call) => {
  const comId = call.number('comid')
  articles.add({ ...nothing, ...written(call, comId), comId })
  return ok()
})
endpoint('updateStockSupplier', (call) => {
  const { article, holding } = named(call.text('stockProjectId'))
  if (call.number('code') !== 1) {
    articles.patch(article.id, written(call, article.comId, article.id))
    return ok()
  }
  // By a holding's id only that warehouse's entry is deleted, by an article's id all of them.
  const held = holding ? [holding] : holdings.where({ articleId: article.id })
  if (held.some(({ quantity }) => Number(quantity) > 0)) refuse('该商品还有库存，不能删除')
  // The article is marked gone once no warehouse has an entry for it. It isn't removed, because
  // documentLine still looks it up for old documents.
  transaction(() => {
    for (const { id } of held) holdings.remove(id)
    if (!holdings.find({ articleId: article.id })) articles.patch(article.id, { gone: true })
  })
  return ok()
})

/** The lines travel as lists side by side: one that is longer than another tells nothing for certain. */
function sentLines(
  call: Call<'stockSupplierId' | 'stockSupplierNum' | 'stockSupplierPrice'>,
  flag: StockFlag,
  comId: number,
  warehouse: number,
): Line[] {
  const list = (name: 'stockSupplierId' | 'stockSupplierNum' | 'stockSupplierPrice') => call.text(name).split(',')
  const [ids, quantities] = [list('stockSupplierId'), list('stockSupplierNum')]
  // Prices sent with outgoing goods are ignored. The blanks only give the list the length that the
  // next check compares.
  const prices = flag ? ids.map(() => '') : list('stockSupplierPrice')
  // Three quantities for two ids, as in 10,1,5, could belong to either article, so the whole
  // document is refused.
  if (quantities.length !== ids.length || prices.length !== ids.length) refuse('商品明细不完整，请重新选择')
  return ids.map((id, index) => {
    const { article, holding } = named(id)
    ownRecord(article, comId, '该商品不存在')
    const [quantity = '', price = ''] = [quantities[index], prices[index]]
    // A quantity of 0 is refused, while a price of 0 passes.
    if (!isAmount(quantity) || Number(quantity) === 0) refuse(`${article.projectName}的数量有误`)
    if (flag === 0 && !isAmount(price)) refuse(`${article.projectName}的单价有误`)
    // Outgoing goods leave from the holding's warehouse. An article's own id has no holding, so it
    // is refused below, as is a holding outside the chosen warehouse.
    const stockId = flag ? holding?.stockId : warehouse
    if (!stockId || (warehouse && stockId !== warehouse)) refuse(`${article.projectName}不在该仓库`)
    // The price is fixed at booking, so later changes to the article don't alter the document.
    return { articleId: article.id, stockId, quantity, price: flag ? priceOf(article) : price }
  })
}
/**
 * Number alone would let too much through: it reads an empty text as 0 and 1e3 as 1000.
 */
const isAmount = (text: string) => /^\d+(\.\d+)?$/.test(text)

endpoint('saveStockProject', (call) => {
  // The company comes from the acting person; the warehouse and the articles must belong to it.
  const { comId } = personOf(call.text('userId'))
  const flag = call.number('flag') === 1 ? 1 : 0
  // 0 marks a stock-out without a chosen warehouse. A stock-in must name one, since its lines have
  // no other source for it.
  const stockId =
    flag && !call.has('stockId') ? 0 : ownRecord(warehouseOf(call.text('stockId')), comId, '该仓库不存在').id
  // The arguments are evaluated first, so malformed lines are refused before anything moves. A
  // shortage shows only inside book, whose transaction then undoes the lines already moved.
  book({
    comId,
    flag,
    stockId,
    stockTime: call.text('stockTime'),
    stockUserId: personOf(call.text('stockUserId')).id,
    recipientUserId: personOf(call.text('recipientUserId')).id,
    remark: call.text('remark'),
    imgUrl: call.text('imgUrl'),
    lines: sentLines(call, flag, comId, stockId),
  })
  return ok()
})

// What the request brings besides the id is as old as the page that sent it.
endpoint('deleteStockProject', (call) => {
  const document = documentOf(call.text('stoceNoteId'))
  // Voiding moves the stored lines the other way, so taking back a stock-in is refused when its
  // goods have already left.
  voidDocument(ownRecord(document, personOf(call.text('userId')), '该单据不存在').id)
  return ok()
})

const documentRow = (document: Stored<Document>): StockDocument => ({
  id: document.id,
  num: document.num,
  stockName: nameOf(document.stockId),
  stockUserName: people.get(document.stockUserId)?.name,
  reciName: people.get(document.recipientUserId)?.name,
  creTime: document.stockTime,
  flag: document.flag,
})

endpoint('stockProjectInList', (call) => {
  // A filter that wasn't sent adds no key at all, so the search doesn't compare that field. Voided
  // documents appear only with code 1, and then alone.
  const narrowed = {
    comId: call.number('comid'),
    voided: call.number('code') === 1,
    ...(call.has('flag') && { flag: call.number('flag') as StockFlag }),
    ...(call.has('creTime') && { stockTime: call.text('creTime') }),
    ...(call.has('stockUserId') && { stockUserId: call.number('stockUserId') }),
    ...(call.has('manageId') && { recipientUserId: call.number('manageId') }),
  }
  // What went out of several warehouses stands under each of them.
  const inWarehouse = ({ lines }: Document) =>
    !call.has('stockId') || lines.some(({ stockId }) => stockId === call.number('stockId'))
  const found = documents.where(narrowed).filter(inWarehouse)
  const { rows, pages } = pageOf(found.toReversed(), call.number('pageCurrent'))
  return ok({ taretList: { stockProjectList: rows.map(documentRow), page: { pages } } })
})

/**
 * projectNum is what all warehouses hold today, pnumber what this document moved. For goods that
 * went out, the booked price also replaces the article's present one.
 */
function documentLine({ articleId, quantity, price }: Line, flag: StockFlag): StockDocumentLine {
  const article = articles.get(articleId)!
  const { projectNum } = commodity(articleId, article, holdings.where({ articleId }))
  return {
    ...article,
    projectNum,
    pnumber: quantity,
    projectRealPrice: price,
    projectPrice: flag ? price : article.projectPrice,
  }
}

endpoint('stockProjectInDetial', (call) => {
  const document = documentOf(call.text('stockNotesId'))
  const { flag, lines, stockId, stockTime, remark, imgUrl } = document
  const { stockName, stockUserName, reciName } = documentRow(document)
  const head = { stockId, stockName, stockUserName, reciName, stockTime, remark, imgUrl: call.withAddresses(imgUrl) }
  // The total adds quantity times booked price over the lines and is rounded once, at the end, to
  // two places.
  return ok({
    taretList: {
      stockProjectList: [head],
      stockProjectInList: lines.map((line) => documentLine(line, flag)),
      privace: round(sum(lines.map(({ quantity, price }) => multiply(quantity, price))), 2),
    },
  })
})
