import type { StockFlag } from '../types'

interface Kind {
  flag: StockFlag
  /** What the goods do, as all words of the kind begin. */
  verb: '入库' | '出库'
  form: 'pages/application/stock/stock_ruku' | 'pages/application/stock/stock_chuku'
  done: string
}

/** What differs between documents of goods that come in and of goods that go out, by their flag. */
export const stockKinds: Record<StockFlag, Kind> = {
  0: { flag: 0, verb: '入库', form: 'pages/application/stock/stock_ruku', done: '入库完成' },
  1: { flag: 1, verb: '出库', form: 'pages/application/stock/stock_chuku', done: '出库成功' },
}

/** A list's or a page's kind as it arrives; everything but 0 goes out. */
export const kindOf = (flag: unknown): Kind => stockKinds[String(flag) === '0' ? 0 : 1]
