/*
 * Keeps a company's fixed assets: endpoints list, show, add, change and remove them, and a seed
 * supplies a first stock. Showing one asset and changing it share the same lookup, which takes the
 * person asking into account. Writes pass one common check of right and name before the store is
 * touched.
 */
import type { AssetFields, AssetRecord, AssetRow } from '../../src/pages/application/assets/types.ts'
import {
  type Call,
  endpoint,
  hasRight,
  menuEntry,
  ok,
  ownRecord,
  pageOf,
  personOf,
  records,
  refuse,
  seedOnce,
  type Stored,
} from '../core/index.ts'
import { dayFromNow } from '../core/times.ts'

const manageAssets = 'CDBH00008001'

menuEntry('assets', {
  name: '固定资产',
  icon: 'monitor',
  requestAddr: 'pages/application/assets/assets_home',
  rights: { [manageAssets]: ['admin', 'leader'] },
})

type Asset = AssetFields & { comId: number; creId: number; creTime: string }
const assets = records<Asset>('fixedAssets')

const named = (id: string, userId: string) => ownRecord(assets.get(id), personOf(userId), '该资产不存在')
const row = ({ id, assertsName, assertAddr, assertRemark, assertState }: Stored<Asset>): AssetRow => ({
  id,
  assertsName,
  assertAddr,
  assertRemark,
  assertState,
})

endpoint('appAssetreceivableList', (call) => {
  const text = call.text('condition').trim()
  // An empty condition matches every name and so lists the whole company; otherwise a hit in the
  // name or the number is enough.
  const found = assets
    .where({ comId: call.number('comid') })
    .filter(({ assertsName, assetsNum }) => assertsName.includes(text) || assetsNum.includes(text))
  // Reversing has to come before paging; afterwards it would only turn the rows within each page.
  const { rows, pages } = pageOf(found.toReversed(), call.number('pageNum'))
  return ok({ page: { pages }, assertList: rows.map(row) })
})

endpoint('assetReceivableDetial', (call) => {
  const asset: AssetRecord = named(call.text('assetId'), call.text('userId'))
  return ok({ asset })
})

/**
 * The fields a client may write. comId, creId and creTime are handled apart from them.
 */
const texts = [
  ...(['assetsNum', 'assetsClass', 'assetsModel', 'assertsName', 'assertsMeter', 'assertsMger'] as const),
  ...(['assertsBuyTime', 'assertInTime', 'assertMoney', 'assertAddr', 'assertUseTime', 'assertPointWay'] as const),
  ...(['assertRemark', 'assertState', 'assertPhoto'] as const),
]
/**
 * Spread first into a new asset, so that a field nobody supplies is an empty string; the list's
 * search calls includes on two of them and would fail on undefined.
 */
const nothing = Object.fromEntries(texts.map((field) => [field, ''])) as Record<(typeof texts)[number], string>

/**
 * Refuses a person without the right or a blank name, then picks out the known fields. creId comes
 * from the person found, not from the raw text.
 */
function written(call: Call<(typeof texts)[number] | 'creId' | 'creTime'>) {
  const person = personOf(call.text('creId'))
  if (!hasRight(person, manageAssets)) refuse('您没有资产管理权限')
  if (!call.text('assertsName').trim()) refuse('请输入资产名称')
  return { ...call.sent(...texts), creId: person.id, creTime: call.text('creTime') }
}

endpoint('assetSave', (call) => {
  assets.add({ ...nothing, ...written(call), comId: call.number('comid') })
  return ok()
})
endpoint('AssetreceivableUpdate', (call) => {
  const { id } = named(call.text('receivableId'), call.text('creId'))
  // Runs before the branch, so a removal needs the right and a name as well.
  const change = written(call)
  if (call.number('updateFlag') === 1) assets.remove(id)
  else assets.patch(id, change)
  return ok()
})

seedOnce('fixedAssets', () => {
  type Seed = [name: string, category: string, model: string, unit: string, days: number, money: string, addr: string]
  const seeds: Seed[] = [
    ['前台接待桌', '办公桌', '2400×700', '张', 1460, '6800', '总部一楼前台'],
    ['铁皮文件柜', '文件柜', '四门，带锁', '组', 1300, '960', '财务室'],
    ['会议室长桌', '办公桌', '3600×1400', '张', 1120, '5200', '总部二楼会议室'],
    ['会议椅十二把', '办公椅', 'LZ-110', '批', 1120, '3480', '总部二楼会议室'],
    ['手动液压搬运车', '手动搬运车', '3吨，加宽', '台', 980, '890', '苏州一号仓'],
    ['电动平衡重叉车', '叉车', '2吨，锂电', '台', 730, '86000', '苏州一号仓'],
    ['拣货区轻型货架', '轻型货架', '2000×600×2000', '组', 700, '3360', '苏州一号仓'],
    ['主货架区横梁式货架', '横梁式货架', '2500×1000×4500', '组', 690, '58400', '苏州一号仓'],
    ['样品间陈列架', '轻型货架', '1200×400×2000', '组', 520, '1280', '总部样品间'],
    ['升降办公桌', '办公桌', '1400×700，双电机', '张', 300, '1180', '总经办'],
    ['人体工学办公椅', '办公椅', 'LZ-203，黑', '把', 300, '329', '总经办'],
    ['标签打印机', '', '热敏，300点', '台', 160, '1680', '苏州一号仓'],
    ['投影仪', '', '4000流明', '台', 45, '4299', '总部二楼会议室'],
  ]
  // Keyed by the exact asset name and spread last, so these win over the defaults: the hand truck
  // ends up 维修中 instead of 在用.
  const details: Record<string, Partial<Asset>> = {
    电动平衡重叉车: { assertRemark: '每季度保养一次，钥匙在仓库办公室', assertPhoto: '/static/assets/forklift.svg' },
    手动液压搬运车: { assertState: '维修中', assertRemark: '液压缸渗油，已送修' },
  }
  // Numbers follow the list's order from ZC0001, so a seed inserted in the middle shifts those
  // after it. A days value of 45 means bought 45 days ago and assertInTime 43 days ago.
  seeds.forEach(([assertsName, assetsClass, assetsModel, assertsMeter, days, assertMoney, assertAddr], index) =>
    assets.add({
      ...nothing,
      comId: 100001,
      assetsNum: `ZC${String(index + 1).padStart(4, '0')}`,
      assertsName,
      assetsClass,
      assetsModel,
      assertsMeter,
      assertsMger: assertAddr.endsWith('仓') ? '丁磊' : '倪红',
      assertsBuyTime: dayFromNow(-days),
      assertInTime: dayFromNow(2 - days),
      assertMoney,
      assertAddr,
      assertUseTime: '5年',
      assertPointWay: '采购',
      assertState: '在用',
      creId: 31,
      creTime: dayFromNow(2 - days),
      ...details[assertsName],
    }),
  )
})
