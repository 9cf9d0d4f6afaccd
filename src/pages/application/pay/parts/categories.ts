import accounting from 'lucide-static/icons/calculator.svg'
import annualReport from 'lucide-static/icons/calendar-check.svg'
import assets from 'lucide-static/icons/landmark.svg'
import background from 'lucide-static/icons/user-search.svg'
import brand from 'lucide-static/icons/palette.svg'
import cloud from 'lucide-static/icons/cloud.svg'
import computers from 'lucide-static/icons/monitor-cog.svg'
import contracts from 'lucide-static/icons/file-text.svg'
import copyright from 'lucide-static/icons/copyright.svg'
import deregister from 'lucide-static/icons/file-x.svg'
import errands from 'lucide-static/icons/bike.svg'
import factory from 'lucide-static/icons/factory.svg'
import film from 'lucide-static/icons/clapperboard.svg'
import games from 'lucide-static/icons/gamepad-2.svg'
import interiors from 'lucide-static/icons/paint-roller.svg'
import international from 'lucide-static/icons/globe.svg'
import law from 'lucide-static/icons/gavel.svg'
import licences from 'lucide-static/icons/id-card.svg'
import loans from 'lucide-static/icons/hand-coins.svg'
import locks from 'lucide-static/icons/key-round.svg'
import marketing from 'lucide-static/icons/megaphone.svg'
import miniApps from 'lucide-static/icons/smartphone.svg'
import packages from 'lucide-static/icons/package-2.svg'
import people from 'lucide-static/icons/users.svg'
import register from 'lucide-static/icons/stamp.svg'
import registryChange from 'lucide-static/icons/file-pen.svg'
import science from 'lucide-static/icons/flask-conical.svg'
import shop from 'lucide-static/icons/shopping-cart.svg'
import slides from 'lucide-static/icons/presentation.svg'
import supplies from 'lucide-static/icons/printer.svg'
import taxChange from 'lucide-static/icons/file-cog.svg'
import taxPlans from 'lucide-static/icons/scale.svg'
import trademarks from 'lucide-static/icons/badge-check.svg'
import userInterfaces from 'lucide-static/icons/layout-dashboard.svg'
import water from 'lucide-static/icons/droplets.svg'
import webSites from 'lucide-static/icons/code.svg'

export interface Category {
  id: number
  name: string
  /** Address of its icon. */
  url: string
}

const numbered = (entries: [name: string, url: string][], first = 1): Category[] =>
  entries.map(([name, url], index) => ({ id: first + index, name, url }))

/** What companies buy from others. The server knows the categories by these ids. */
export const serviceGroups: { title: string; categories: Category[] }[] = [
  {
    title: '工商服务',
    categories: numbered([
      ['工商注册', register],
      ['工商变更', registryChange],
      ['工商注销', deregister],
    ]),
  },
  {
    title: '财税服务',
    categories: numbered(
      [
        ['代理记账', accounting],
        ['年报年审', annualReport],
        ['税务筹划', taxPlans],
        ['税务变更', taxChange],
        ['合同服务', contracts],
        ['背景调查', background],
      ],
      4,
    ),
  },
  {
    title: '设计服务',
    categories: numbered(
      [
        ['品牌设计', brand],
        ['包装设计', packages],
        ['UI设计', userInterfaces],
        ['网站开发', webSites],
      ],
      10,
    ),
  },
  {
    title: '知识产权',
    categories: numbered(
      [
        ['商标服务', trademarks],
        ['著作权', copyright],
        ['经营许可证', licences],
      ],
      14,
    ),
  },
  {
    title: '办公服务',
    categories: numbered(
      [
        ['同城跑腿', errands],
        ['开锁', locks],
        ['电脑维修', computers],
        ['办公用品', supplies],
        ['送水服务', water],
      ],
      17,
    ),
  },
  {
    title: '其他服务',
    categories: numbered(
      [
        ['法律咨询', law],
        ['融资服务', loans],
        ['人事服务', people],
      ],
      22,
    ),
  },
]

/** What companies offer one another on the square. */
export const squareCategories = numbered([
  ['工商财税', accounting],
  ['知识产权', copyright],
  ['品牌设计', brand],
  ['IT/软件', webSites],
  ['营销策划', marketing],
  ['影视动漫', film],
  ['工业制造', factory],
  ['电商服务', shop],
  ['装修设计', interiors],
  ['资产交易', assets],
  ['科技服务', science],
  ['国际服务', international],
  ['云盘服务', cloud],
  ['PPT设计', slides],
  ['小程序开发', miniApps],
  ['游戏开发', games],
])
