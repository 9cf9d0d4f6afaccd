import type { CommodityFields, StockFlag } from '../../../src/pages/application/stock/types.ts'
import { multiply, sum } from '../../../src/pages/service/decimals.ts'
import { gone, records, refuse, type Stored, transaction } from '../../core/index.ts'

interface Warehouse {
  comId: number
  name: string
}
/** What the company keeps in stock, wherever it lies. */
export type Article = CommodityFields & {
  comId: number
  /** Nobody wants it in the lists any more; documents still name it. */
  gone?: boolean
}
/** An article in one warehouse. */
export interface Holding {
  articleId: number
  stockId: number
  quantity: string
}
export interface Line extends Holding {
  price: string
}
export interface Document {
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

export const warehouses = records<Warehouse>('warehouses')
// Requests name both alike: an id tells which it is.
export const articles = records<Article>('stockArticles', 'stockCommodities')
export const holdings = records<Holding>('stockHoldings', 'stockCommodities')
export const documents = records<Document>('stockDocuments')

export const nameOf = (stockId: number) => warehouses.get(stockId)?.name
export const warehouseOf = (id: string) => warehouses.get(id) ?? gone('该仓库不存在')

/** What the next new article is numbered. */
export function freeNumber(comId: number): string {
  const numbers = articles
    .where({ comId })
    .map(({ projectNumber }) => Number(/^KC(\d+)$/.exec(projectNumber)?.[1] ?? 0))
  return `KC${String(Math.max(0, ...numbers) + 1).padStart(4, '0')}`
}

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
export const book = (document: Omit<Document, 'num' | 'voided'>) =>
  transaction(() => {
    const { flag, lines, stockTime } = document
    for (const line of lines) move(line, flag ? outward(line.quantity) : line.quantity)
    const { id } = documents.add({ ...document, num: '', voided: false })
    const num = `${flag ? 'CK' : 'RK'}${stockTime.replaceAll('-', '')}${String(id).padStart(4, '0')}`
    return documents.patch(id, { num })
  })

/** What an article leaves at: its own price, else that of its last stock-in. */
export function priceOf({ id, projectPrice }: Stored<Article>): string {
  if (projectPrice) return projectPrice
  const received = documents.where({ flag: 0, voided: false }).flatMap(({ lines }) => lines)
  return received.findLast(({ articleId }) => articleId === id)?.price ?? ''
}

export const documentOf = (id: string) => documents.get(id) ?? gone('该单据不存在')

export const voidDocument = (id: string | number) =>
  transaction(() => {
    const { flag, lines, voided } = documentOf(String(id))
    if (voided) refuse('该单据已作废')
    for (const line of lines) {
      if (!warehouses.get(line.stockId)) refuse('该单据的仓库已删除，不能作废')
      move(line, flag ? line.quantity : outward(line.quantity))
    }
    documents.patch(id, { voided: true })
  })
