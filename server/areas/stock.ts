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
  menuEntry,
  ok,
  pageOf,
  people,
  personOf,
  records,
  refuse,
  seedOnce,
  type Stored,
  transaction,
} from '../core/index.ts'
import { dayFromNow } from '../core/times.ts'

menuEntry('stock', { name: '库存管理', icon: 'warehouse', requestAddr: 'pages/application/stock/stock_allhome' })

interface Warehouse {
  comId: number
  name: string
}
/** What the company keeps in stock, wherever it lies. */
type Article = CommodityFields & {
  comId: number
  /** Nobody wants it in the lists any more; documents still name it. */
  gone?: boolean
}
/** An article in one warehouse. */
interface Holding {
  articleId: number
  stockId: number
  quantity: string
}
interface Line extends Holding {
  price: string
}
interface Document {
  comId: number
  flag: StockFlag
  num: string
  /** 0 for goods that went out of several warehouses. */
  stockId: number
  stockTime: string
  stockUserId: number
  recipientUserId: number
  remark: string
  imgUrl: string
  lines: Line[]
  voided: boolean
}

const warehouses = records<Warehouse>('warehouses')
// Requests name both alike: an id tells which it is.
const articles = records<Article>('stockArticles', 'stockCommodities')
const holdings = records<Holding>('stockHoldings', 'stockCommodities')
const documents = records<Document>('stockDocuments')

const nameOf = (stockId: number) => warehouses.get(stockId)?.name
const warehouseOf = (id: string) => warehouses.get(id) ?? refuse('该仓库不存在')

endpoint('stockList', (call) => ok({ stockt: warehouses.where({ comId: call.number('comid') }) }))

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
endpoint('updateStock', (call) => {
  const { id, comId } = warehouseOf(call.text('id'))
  if (call.number('flag') !== 1) warehouses.patch(id, { name: freeName(comId, call.text('name'), id) })
  else if (holdings.find(({ stockId, quantity }) => stockId === id && Number(quantity) > 0)) {
    refuse('该仓库还有库存，不能删除')
  } else {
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

const fits = ({ projectName, projectNumber, projectModel }: CommodityFields, text: string) =>
  [projectName, projectNumber, projectModel].some((one) => one.includes(text))

/** What a warehouse holds, or without one what all of the company's do; the newest article first. */
function held(call: Call<'comid' | 'stockId' | 'condition'>): StockCommodity[] {
  const [comId, warehouse, text] = [call.number('comid'), call.number('stockId'), call.text('condition').trim()]
  return holdings
    .where(({ stockId }) => !warehouse || stockId === warehouse)
    .flatMap((holding) => {
      const article = articles.get(holding.articleId)!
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
      return commodity(article.id, article, holdings.where(here))
    })
    .toReversed()
}

endpoint('stockProjectList', (call) => {
  const { rows, pages } = pageOf(held(call), call.number('pageCurrent'))
  return ok({ taretList: { stockProjectList: rows, page: { pages } } })
})
endpoint('stockProjectListN', (call) => {
  const found = call.number('code') === 1 ? held(call).filter(({ projectNum }) => Number(projectNum) > 0) : known(call)
  const { rows, pages } = pageOf(found, call.number('pageCurrent'))
  return ok({ taretList: { stockProjectList: rows, page: { pages }, conutV: freeNumber(call.number('comid')) } })
})

/** The article that an id names, by itself or in a warehouse. */
function named(id: string): { article: Stored<Article>; holding: Stored<Holding> | undefined } {
  const holding = holdings.get(id)
  const article = articles.get(holding?.articleId ?? id)
  return article && !article.gone ? { article, holding } : refuse('该商品不存在')
}

endpoint('stockProjectDetial', (call) => {
  const { article, holding } = named(call.text('stockProjectDetialId'))
  const found = holding ? [holding] : holdings.where({ articleId: article.id })
  return ok({ targetListDetail: { projectDetial: [commodity((holding ?? article).id, article, found)] } })
})

function freeNumber(comId: number): string {
  const numbers = articles
    .where({ comId })
    .map(({ projectNumber }) => Number(/^KC(\d+)$/.exec(projectNumber)?.[1] ?? 0))
  return `KC${String(Math.max(0, ...numbers) + 1).padStart(4, '0')}`
}

const fields = [
  ...(['projectNumber', 'projectName', 'projectSpec', 'projectModel'] as const),
  ...(['projectBrand', 'projectParameter', 'projectAddr', 'projectPrice'] as const),
]
const nothing = Object.fromEntries(fields.map((field) => [field, ''])) as unknown as CommodityFields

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
  if (Number(holding?.quantity) > 0) refuse('该商品还有库存，不能删除')
  transaction(() => {
    if (holding) holdings.remove(holding.id)
    if (!holdings.find({ articleId: article.id })) articles.patch(article.id, { gone: true })
  })
  return ok()
})

/** Moves goods into a warehouse, or out of it below 0: nothing leaves that isn't there. */
function move({ articleId, stockId }: Holding, quantity: string): void {
  const holding = holdings.find({ articleId, stockId }) ?? holdings.add({ articleId, stockId, quantity: '0' })
  const left = sum([holding.quantity, quantity])
  if (Number(left) < 0) refuse(`${articles.get(articleId)!.projectName}库存不足，现有${holding.quantity}`)
  holdings.patch(holding.id, { quantity: left })
  if (articles.get(articleId)!.gone) articles.patch(articleId, { gone: false })
}
const outward = (quantity: string) => multiply(quantity, -1)

/** Books a document: all its lines or none. */
const book = (document: Omit<Document, 'num' | 'voided'>) =>
  transaction(() => {
    const { flag, lines, stockTime } = document
    for (const line of lines) move(line, flag ? outward(line.quantity) : line.quantity)
    const { id } = documents.add({ ...document, num: '', voided: false })
    const num = `${flag ? 'CK' : 'RK'}${stockTime.replaceAll('-', '')}${String(id).padStart(4, '0')}`
    return documents.patch(id, { num })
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
  const prices = flag ? ids.map(() => '') : list('stockSupplierPrice')
  if (quantities.length !== ids.length || prices.length !== ids.length) refuse('商品明细不完整，请重新选择')
  return ids.map((id, index) => {
    const { article, holding } = named(id)
    if (article.comId !== comId) refuse('该商品不存在')
    const [quantity = '', price = ''] = [quantities[index], prices[index]]
    if (!isAmount(quantity) || Number(quantity) === 0) refuse(`${article.projectName}的数量有误`)
    if (flag === 0 && !isAmount(price)) refuse(`${article.projectName}的单价有误`)
    const stockId = flag ? holding?.stockId : warehouse
    if (!stockId || (warehouse && stockId !== warehouse)) refuse(`${article.projectName}不在该仓库`)
    return { articleId: article.id, stockId, quantity, price: flag ? article.projectPrice : price }
  })
}
const isAmount = (text: string) => /^\d+(\.\d+)?$/.test(text)

endpoint('saveStockProject', (call) => {
  const { comId } = personOf(call.text('userId'))
  const flag = call.number('flag') === 1 ? 1 : 0
  const stockId = flag && !call.has('stockId') ? 0 : warehouseOf(call.text('stockId')).id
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

const documentOf = (id: string) => documents.get(id) ?? refuse('该单据不存在')

const voidDocument = (id: string | number) =>
  transaction(() => {
    const { flag, lines, voided } = documentOf(String(id))
    if (voided) refuse('该单据已作废')
    for (const line of lines) {
      if (!warehouses.get(line.stockId)) refuse('该单据的仓库已删除，不能作废')
      move(line, flag ? line.quantity : outward(line.quantity))
    }
    documents.patch(id, { voided: true })
  })

// What the request brings besides the id is as old as the page that sent it.
endpoint('deleteStockProject', (call) => {
  personOf(call.text('userId'))
  voidDocument(call.text('stoceNoteId'))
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
  const narrowed = {
    comId: call.number('comid'),
    voided: call.number('code') === 1,
    ...(call.has('flag') && { flag: call.number('flag') as StockFlag }),
    ...(call.has('creTime') && { stockTime: call.text('creTime') }),
    ...(call.has('stockId') && { stockId: call.number('stockId') }),
    ...(call.has('stockUserId') && { stockUserId: call.number('stockUserId') }),
    ...(call.has('manageId') && { recipientUserId: call.number('manageId') }),
  }
  const { rows, pages } = pageOf(documents.where(narrowed).toReversed(), call.number('pageCurrent'))
  return ok({ taretList: { stockProjectList: rows.map(documentRow), page: { pages } } })
})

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
  return ok({
    taretList: {
      stockProjectList: [head],
      stockProjectInList: lines.map((line) => documentLine(line, flag)),
      privace: round(sum(lines.map(({ quantity, price }) => multiply(quantity, price))), 2),
    },
  })
})

seedOnce('stock', () => {
  const comId = 100001
  const [suzhou, wuxi, office] = ['苏州一号仓', '无锡中转仓', '总部小仓'].map(
    (name) => warehouses.add({ comId, name }).id,
  )
  const kinds: [name: string, spec: string, model: string, brand: string, unit: string, price: string][] = [
    ['田字塑料托盘', '1200×1000×150', 'TZ-1210', '塑托', '片', '96'],
    ['熏蒸木托盘', '1200×1000，出口用', '', '', '片', '78'],
    ['轻型仓储货架', '2000×600×2000，四层', 'GL-2006', '钢立', '组', '168'],
    ['五层瓦楞纸箱', '600×400×400', '', '', '只', '4.2'],
    ['透明封箱胶带', '48毫米×100米', 'WZ-48', '万粘', '卷', '3.6'],
    ['手用缠绕膜', '50厘米，2.5公斤', 'WZ-50', '万粘', '卷', '21'],
    ['热敏标签纸', '100×150，350张', '', '', '卷', '9.8'],
    ['A4 复印纸', '70克，500张', '', '', '包', '19.5'],
    ['60支贡缎四件套', '1.8米床', 'JM-6018', '锦棉', '套', '218'],
    ['加厚浴巾', '70×140，600克', 'JM-7014', '锦棉', '条', '23.5'],
    ['骨瓷餐盘', '8英寸', 'QH-P8', '青禾', '只', '12.8'],
    ['内六角螺栓', 'M8×20，镀锌', '', '', '只', '0.035'],
    ['气泡膜', '宽1米，双层', '', '', '米', '1.35'],
  ]
  const ids = new Map<string, number>()
  for (const [name, projectSpec, projectModel, projectBrand, projectParameter, projectPrice] of kinds) {
    const about = { projectSpec, projectModel, projectBrand, projectParameter, projectPrice, projectAddr: '' }
    const article = articles.add({ comId, projectNumber: freeNumber(comId), projectName: name, ...about })
    ids.set(name, article.id)
  }

  const person = (name: string) => people.find({ comId, name })!.id
  type Goods = Record<string, string>
  function write(
    days: number,
    flag: StockFlag,
    stockId: number,
    who: string,
    keeper: string,
    goods: Goods,
    remark = '',
  ) {
    const lines = Object.entries(goods).map(([name, quantity]) => {
      const articleId = ids.get(name)!
      return { articleId, stockId, quantity, price: articles.get(articleId)!.projectPrice }
    })
    const [stockUserId, recipientUserId] = [person(who), person(keeper)]
    const stockTime = dayFromNow(-days)
    return book({ comId, flag, stockId, stockTime, stockUserId, recipientUserId, remark, imgUrl: '', lines }).id
  }
  const [receive, issue] = [0, 1] as const
  write(96, receive, suzhou!, '马骏', '丁磊', { 田字塑料托盘: '320', 熏蒸木托盘: '150' })
  write(90, receive, suzhou!, '马骏', '丁磊', { 轻型仓储货架: '40', 内六角螺栓: '5000' }, '货架与螺栓分箱，已清点')
  write(84, receive, wuxi!, '孙晓', '赵子龙', { 五层瓦楞纸箱: '3000', 透明封箱胶带: '480', 手用缠绕膜: '120' })
  write(77, issue, suzhou!, '胡杨', '丁磊', { 田字塑料托盘: '120' }, '南风物流首批')
  write(70, receive, suzhou!, '安然', '孙晓', { '60支贡缎四件套': '260', 加厚浴巾: '900' })
  write(63, receive, office!, '倪红', '丁磊', { 'A4 复印纸': '60', 热敏标签纸: '40' })
  write(58, issue, wuxi!, '高翔', '赵子龙', { 五层瓦楞纸箱: '800', 透明封箱胶带: '96' })
  write(51, receive, wuxi!, '孙晓', '赵子龙', { 气泡膜: '212.5' })
  write(46, issue, suzhou!, '高翔', '孙晓', { '60支贡缎四件套': '80', 加厚浴巾: '320' }, '云栖酒店三号楼')
  write(40, receive, suzhou!, '吴桐', '丁磊', { 骨瓷餐盘: '1200' })
  write(34, issue, office!, '倪红', '丁磊', { 'A4 复印纸': '18' })
  write(29, receive, suzhou!, '马骏', '丁磊', { 田字塑料托盘: '200' })
  write(24, issue, suzhou!, '胡杨', '丁磊', { 轻型仓储货架: '12', 内六角螺栓: '960' })
  write(19, receive, wuxi!, '孙晓', '赵子龙', { 透明封箱胶带: '240' })
  write(15, issue, suzhou!, '彭程', '孙晓', { 骨瓷餐盘: '450' }, '一品茶饮试点门店')
  write(12, receive, suzhou!, '吴桐', '孙晓', { 加厚浴巾: '300' })
  voidDocument(write(9, receive, office!, '倪红', '丁磊', { 热敏标签纸: '400' }, '数量多写了一个零'))
  write(9, receive, office!, '倪红', '丁磊', { 热敏标签纸: '40' })
  voidDocument(write(6, issue, wuxi!, '江一帆', '赵子龙', { 手用缠绕膜: '24' }, '客户改期'))
  write(4, issue, wuxi!, '江一帆', '赵子龙', { 手用缠绕膜: '36', 气泡膜: '50' })
  write(2, receive, suzhou!, '安然', '丁磊', { 熏蒸木托盘: '60' })
  write(1, issue, suzhou!, '彭程', '孙晓', { 田字塑料托盘: '90', 熏蒸木托盘: '40' })
  warehouses.add({ comId: 100002, name: '样品柜' })
})
