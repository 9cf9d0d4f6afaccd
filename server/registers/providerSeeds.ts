/*
 * Builds made-up service providers for the directory by crossing each category's trade with a list
 * of addresses. Nothing is random, so each call gives the same list, ordered by category and then
 * by address. One number per pair of category and address picks brand, contact and phone.
 */
import type { Provider } from './providers.ts'

type Trade = [company: string, price: number, ...tags: string[]]

/** By the categories' ids: what such a company is called, what it asks at least, and what it is known for. */
const trades: Record<number, Trade> = {
  1: ['企业登记代理有限公司', 299, '三天出证', '免费核名'],
  2: ['企业服务有限公司', 399, '地址变更', '股权变更'],
  3: ['商务咨询有限公司', 899, '简易注销', '税务清算'],
  4: ['代理记账有限公司', 200, '小规模', '一般纳税人', '全程网上办理'],
  5: ['会计师事务所', 500, '年报公示', '审计报告'],
  6: ['税务师事务所', 2000, '税收优惠', '合规筹划'],
  7: ['财税咨询有限公司', 300, '税种核定', '跨区迁移'],
  8: ['合同管理咨询有限公司', 680, '合同起草', '合同审核'],
  9: ['信用管理有限公司', 450, '员工背调', '企业尽调'],
  10: ['品牌设计工作室', 1980, 'LOGO', 'VI手册'],
  11: ['包装设计有限公司', 1500, '礼盒', '打样'],
  12: ['数字设计工作室', 3200, '移动端', '后台界面'],
  13: ['网络科技有限公司', 2800, '官网', '小程序'],
  14: ['商标代理有限公司', 600, '商标注册', '驳回复审'],
  15: ['版权代理有限公司', 480, '软件著作权', '加急登记'],
  16: ['许可证代办服务有限公司', 1600, '食品经营', '危化品'],
  17: ['同城速送服务部', 15, '一小时达'],
  18: ['锁具服务部', 80, '公安备案', '24小时'],
  19: ['电脑维修服务部', 60, '上门服务', '数据恢复'],
  20: ['办公用品商行', 9.9, '月结', '次日达'],
  21: ['桶装水配送站', 18, '满十桶送一桶'],
  22: ['律师事务所', 300, '劳动争议', '合同纠纷'],
  23: ['融资咨询有限公司', 1000, '信用贷', '订单贷'],
  24: ['人力资源服务有限公司', 120, '社保代缴', '招聘代理'],
}
const brands = ['申浦', '明德', '百川', '云杉', '合信', '启明', '恒远', '青松', '方圆', '立诚', '汇丰源', '天衡']
const contacts = ['赖文斌', '祝晓梅', '尤俊', '卢佳慧', '翟永强', '庄雅琴', '骆一鸣', '喻倩', '柴国平', '涂丽']
const places = [
  '上海市浦东新区张杨路1458号',
  '上海市徐汇区漕溪北路398号6楼',
  '上海市静安区江场三路216号',
  '上海市闵行区虹梅路2007号远中产业园三期2号楼5层东侧（近合川路地铁站）',
  '苏州市工业园区苏州大道西9号',
  '杭州市西湖区文三路259号',
  '北京市朝阳区建国路89号',
]
/**
 * In the order of the groups that `groupOf` returns.
 */
const offers = ['registration', 'taxes', 'design', 'rights', 'office', 'advice']
/**
 * Each number is the last category of its group, so they must ascend: category 5 passes 3, stops
 * at 9 and gets group 1, "taxes". A category above 24 would give -1 and no picture name.
 */
const groupOf = (category: number) => [3, 9, 13, 16, 21, 24].findIndex((last) => category <= last)

/** Some have no stars yet, some no tags. */
export const seedProviders = (): Provider[] =>
  Object.entries(trades).flatMap(([id, [company, price, ...tags]]) => {
    const category = Number(id)
    // Between 4 and 7 addresses: category 6 gets 4 + 2 = 6.
    return places.slice(0, 4 + (category % 4)).map((address, index) => {
      // At most 7 addresses per category keep this number unique, and so the phone. Category 4 at
      // index 2 gives 30: brand 30 % 12 = 6, contact 30 % 10 = 0.
      const number = category * 7 + index
      return {
        category,
        name: brands[number % brands.length]! + company,
        contact: contacts[number % contacts.length]!,
        phone: `137${String(20_010_000 + number * 731).padStart(8, '0')}`,
        address,
        icon: '',
        tags: index === 2 ? [] : tags,
        ...(index !== 3 && { stars: 5 - (index % 3) }),
        price: String(index ? Math.round(price * (1 + index / 10)) : price),
        offer: `/admin/static/services/${offers[groupOf(category)]}.svg`,
      }
    })
  })
