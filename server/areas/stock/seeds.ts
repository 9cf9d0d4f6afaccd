/*
 * Fills the stock area once with warehouses, articles and some three months of receipts and issues
 * for one company, and gives a second company a single warehouse. Names tie the data together:
 * article names lead to ids through a map, and people are looked up by name within the company.
 * The documents are booked from the oldest to the newest, each one through the register's book
 * function, and two of them are voided right after they are booked.
 */
import type { StockFlag } from '../../../src/pages/application/stock/types.ts'
import { people, seedOnce } from '../../core/index.ts'
import { dayFromNow } from '../../core/times.ts'
import { articles, book, freeNumber, voidDocument, warehouses } from './register.ts'

seedOnce('stock', () => {
  const comId = 100001
  const [suzhou, wuxi, office] = ['苏州一号仓', '无锡中转仓', '总部小仓'].map(
    (name) => warehouses.add({ comId, name }).id,
  )
  // Prices are decimal strings, as are the quantities further down, so 0.035 for a bolt is kept as
  // written.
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
    // The free number is asked for within the loop, after the previous article has been stored.
    const article = articles.add({ comId, projectNumber: freeNumber(comId), projectName: name, ...about })
    ids.set(name, article.id)
  }

  // The people of this company must exist before this runs: an unknown name ends in an error on
  // reading id.
  const person = (name: string) => people.find({ comId, name })!.id
  type Goods = Record<string, string>
  // Books one document dated the given number of days ago, so 96 becomes dayFromNow(-96). Prices
  // come from the articles, and the id is returned so that a document can be voided at once.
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
  // The flag of a document: 0 brings goods in, 1 takes them out.
  const [receive, issue] = [0, 1] as const
  // Keep each issue below what its warehouse has received by then. The first pallet runs 320, less
  // 120, plus 200, less 90, which leaves 310.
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
  // The mistaken 400 is booked and voided, then entered again as 40 on the same day.
  voidDocument(write(9, receive, office!, '倪红', '丁磊', { 热敏标签纸: '400' }, '数量多写了一个零'))
  write(9, receive, office!, '倪红', '丁磊', { 热敏标签纸: '40' })
  voidDocument(write(6, issue, wuxi!, '江一帆', '赵子龙', { 手用缠绕膜: '24' }, '客户改期'))
  write(4, issue, wuxi!, '江一帆', '赵子龙', { 手用缠绕膜: '36', 气泡膜: '50' })
  write(2, receive, suzhou!, '安然', '丁磊', { 熏蒸木托盘: '60' })
  write(1, issue, suzhou!, '彭程', '孙晓', { 田字塑料托盘: '90', 熏蒸木托盘: '40' })
  warehouses.add({ comId: 100002, name: '样品柜' })
})
