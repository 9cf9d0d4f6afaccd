import { records, seedOnce, type Stored, transaction } from '../core/index.ts'
import { dayFromNow } from '../core/times.ts'
import { classes } from './classes.ts'
import { suppliers } from './suppliers.ts'

/** What the company buys, and which supplier offers it. Fixed assets take their categories from here. */
export interface Commodity {
  comId: number
  /** A category of the third level. */
  pid: number
  name: string
  /** The model, as typed. */
  type: string
  /** The commodity's number, which the server gives. */
  supplierNum: string
  remarks: string
  purchasePrice: string
  salePrice: string
  creUserId: number
  time: string
}

/** One supplier offers one commodity: both sides show it. */
interface Offer {
  supplierId: number
  commodityId: number
  /** What the supplier asks, as text. */
  quote: string
}

export const commodities = records<Commodity>('commodities')
export const offers = records<Offer>('offers')

/** One tree for all companies: requests for it name none. */
export const categories = classes('commodityCategories', (id) => commodities.count({ pid: id }) > 0)

/** The categories in their three levels, as requests answer them. */
export const categoryTree = () =>
  categories.below(0, 0).map(({ id, name }) => ({
    id,
    name,
    nextList: categories.below(0, id).map(({ id, name }) => ({
      id,
      name,
      nex2tList: categories.below(0, id).map(({ id, name }) => ({ id, name })),
    })),
  }))

/** The commodities below a category, or all for 0, whose name or number holds the searched text. */
export function findCommodities(comId: number, condition = '', category = 0): Stored<Commodity>[] {
  const [text, inside] = [condition.trim(), category && categories.within(category)]
  return commodities.where(
    ({ comId: owner, name, supplierNum, pid }) =>
      owner === comId && (name.includes(text) || supplierNum.includes(text)) && (!inside || inside.has(pid)),
  )
}

/** A commodity as requests answer it. */
export const commodityRecord = (commodity: Stored<Commodity>) => ({
  ...commodity,
  pName: categories.all.get(commodity.pid)?.name,
})

/** Adds a commodity, which gets its number. */
export const addCommodity = (commodity: Omit<Commodity, 'supplierNum'>): Stored<Commodity> =>
  transaction(() => {
    const { id } = commodities.add({ ...commodity, supplierNum: '' })
    return commodities.patch(id, { supplierNum: `SP${String(id).padStart(4, '0')}` })
  })

/** Makes these the commodities that a supplier offers. Quotes stay where the offer stands already. */
export const setCommodities = (supplierId: number, ids: number[]) => setOffers({ supplierId }, 'commodityId', ids)
/** Makes these the suppliers of a commodity. */
export const setSuppliers = (commodityId: number, ids: number[]) => setOffers({ commodityId }, 'supplierId', ids)

function setOffers(side: Partial<Offer>, other: 'supplierId' | 'commodityId', ids: number[]): void {
  const standing = offers.where(side)
  for (const offer of standing) if (!ids.includes(offer[other])) offers.remove(offer.id)
  const fresh = ids.filter((id) => !standing.some((offer) => offer[other] === id))
  for (const id of fresh) offers.add({ supplierId: 0, commodityId: 0, quote: '', ...side, [other]: id })
}

/** Removes a supplier with all that it offers. */
export const removeSupplier = (id: number) =>
  transaction(() => {
    offers.removeWhere({ supplierId: id })
    suppliers.remove(id)
  })
/** Removes a commodity; nobody offers it any more. */
export const removeCommodity = (id: number) =>
  transaction(() => {
    offers.removeWhere({ commodityId: id })
    commodities.remove(id)
  })

seedOnce('commodities', () => {
  const ids = categories.plant(0, {
    仓储设备: {
      货架: { 横梁式货架: {}, 阁楼式货架: {}, 轻型货架: {} },
      托盘: { 塑料托盘: {}, 木托盘: {} },
      搬运: { 叉车: {}, 手动搬运车: {} },
    },
    酒店用品: { 布草: { 床品: {}, 毛巾: {} }, 餐具: { 瓷器: {}, 玻璃器皿: {} } },
    办公家具: { 桌椅: { 办公桌: {}, 办公椅: {} }, 收纳: { 文件柜: {} } },
    包装耗材: { 包装: { 纸箱: {}, 胶带与薄膜: {} }, 打印: { 标签: {}, 打印纸: {} } },
  })
  type Seed = [name: string, type: string, category: string, price: string, offers: Record<string, string>]
  const seeds: Seed[] = [
    ['横梁式货架', '2500×1000×4500，三层', '横梁式货架', '680', { 钢立: '680 元/组，含安装' }],
    ['田字塑料托盘', '1200×1000，动载1.5吨', '塑料托盘', '96', { 塑托: '96 元/片', 钢立: '105 元/片' }],
    ['60支贡缎四件套', '1.8米床', '床品', '218', { 锦棉: '218 元/套，千套起 205' }],
    ['加厚浴巾', '70×140，600克', '毛巾', '23.5', { 锦棉: '23.5 元/条' }],
    ['骨瓷餐盘', '8英寸', '瓷器', '12.8', { 青禾: '12.8 元/只，印标识加 0.6' }],
    ['人体工学办公椅', 'LZ-203，黑', '办公椅', '329', { 乐坐: '329 元/把', 智坐: '345 元/把，质保五年' }],
    ['轻型仓储货架', '2000×600×2000，四层', '轻型货架', '168', { 恒立: '168 元/组', 钢立: '185 元/组' }],
    ['两层阁楼平台', '按现场图纸', '阁楼式货架', '', { 钢立: '' }],
    ['熏蒸木托盘', '1200×1000，出口用', '木托盘', '78', { 木托盘: '78 元/片，含熏蒸证明' }],
    ['电动平衡重叉车', '2吨，锂电', '叉车', '86000', { 力达: '8.6 万元/台，月租 3200 元' }],
    ['手动液压搬运车', '3吨，加宽', '手动搬运车', '890', { 力达: '890 元/台' }],
    ['升降办公桌', '1400×700，双电机', '办公桌', '1180', { 乐坐: '1180 元/张' }],
    ['五层瓦楞纸箱', '600×400×400', '纸箱', '4.2', { 纸箱: '4.2 元/只，五百只起' }],
    ['透明封箱胶带', '48毫米×100米', '胶带与薄膜', '3.6', { 万粘: '3.6 元/卷', 批发部: '4.5 元/卷' }],
    ['手用缠绕膜', '', '胶带与薄膜', '21', { 万粘: '21 元/卷' }],
    ['热敏标签纸', '100×150，350张', '标签', '9.8', { 标签: '9.8 元/卷' }],
    ['A4 复印纸', '70克，500张', '打印纸', '19.5', { 批发部: '19.5 元/包，满十箱送货' }],
  ]
  seeds.forEach(([name, type, category, purchasePrice, quotes], index) => {
    const { id } = addCommodity({
      comId: 100001,
      pid: ids[category]!,
      name,
      type,
      remarks: index ? '' : '立柱和横梁分开包装，到货后清点螺栓',
      purchasePrice,
      salePrice: '',
      creUserId: 20,
      time: dayFromNow(index * 9 - 180),
    })
    for (const [supplier, quote] of Object.entries(quotes)) {
      const { id: supplierId } = suppliers.find(({ name }) => name.includes(supplier))!
      offers.add({ supplierId, commodityId: id, quote })
    }
  })
})
