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
    仓储设备: { 货架: { 横梁式货架: {}, 阁楼式货架: {} }, 托盘: { 塑料托盘: {}, 木托盘: {} } },
    酒店用品: { 布草: { 床品: {}, 毛巾: {} }, 餐具: { 瓷器: {}, 玻璃器皿: {} } },
    办公家具: { 桌椅: { 办公桌: {}, 办公椅: {} }, 收纳: { 文件柜: {} } },
  })
  const [rack, pallet, linen, china, chairs] = suppliers.where().map(({ id }) => id) as number[]
  const commodity = (
    name: string,
    type: string,
    category: string,
    price: string,
    from: [supplier: number | undefined, quote: string][],
  ) => {
    const { id } = commodities.add({
      comId: 100001,
      pid: ids[category]!,
      name,
      type,
      supplierNum: `SP${String(commodities.count() + 1).padStart(4, '0')}`,
      remarks: '',
      purchasePrice: price,
      salePrice: '',
      creUserId: 20,
      time: dayFromNow(-180),
    })
    for (const [supplier, quote] of from) offers.add({ supplierId: supplier!, commodityId: id, quote })
  }
  commodity('横梁式货架', '2500×1000×4500，三层', '横梁式货架', '680', [[rack, '680 元/组，含安装']])
  commodity('田字塑料托盘', '1200×1000，动载1.5吨', '塑料托盘', '96', [
    [pallet, '96 元/片'],
    [rack, '105 元/片'],
  ])
  commodity('60支贡缎四件套', '1.8米床', '床品', '218', [[linen, '218 元/套，千套起 205']])
  commodity('加厚浴巾', '70×140，600克', '毛巾', '23.5', [[linen, '23.5 元/条']])
  commodity('骨瓷餐盘', '8英寸', '瓷器', '12.8', [[china, '12.8 元/只，印标识加 0.6']])
  commodity('人体工学办公椅', 'LZ-203，黑', '办公椅', '329', [[chairs, '329 元/把']])
})
