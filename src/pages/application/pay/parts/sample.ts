import introduction from './sample/introduction.svg'

const logos = import.meta.glob<string>('./sample/logo*.svg', { eager: true, import: 'default' })

/** The one product that the square shows until companies can offer their own. */
export const sampleProduct = {
  title: '【12年老店】Logo设计公司品牌标志字体图文商标平面',
  price: '499',
  ranking: 'LOGO设计热销榜·第5名',
  sales: '27845',
  provider: '拾光品牌设计',
  pictures: Object.values(logos),
  introduction,
}
