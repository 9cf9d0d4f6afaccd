/*
 * Keeps the suppliers of companies together with a tree of classes to file them in. A supplier
 * holds only the id of its own class, so a search by class first asks the tree for all the ids
 * that count. The seeds plant the tree before the suppliers, because these look up their class ids
 * by name.
 */
import { records, seedOnce, type Stored } from '../core/index.ts'
import { dayFromNow } from '../core/times.ts'
import { classes } from './classes.ts'

/** The company's suppliers. Receivables name them too. */
export interface Supplier {
  comId: number
  /** Its class; 0 for none. */
  classId: number
  name: string
  /** What the form calls its description. */
  mainProduct: string
  /** The typed address, ",", and the address from the map. */
  addr: string
  url: string
  /** Addresses of pictures, joined by ",". */
  imgUrl: string
  fileUrl: string
  /**
   * In the order given; the list may be empty, and in the seeds a missing post or phone is an
   * empty text.
   */
  contacts: { name: string; post: string; tel1: string; tel2: string }[]
  createUserId: number
  createtime: string
}

export const suppliers = records<Supplier>('suppliers')
/**
 * The callback tells the class register whether any supplier is filed directly under an id, which
 * is how a class in use is kept from being removed. It does not look at classes below.
 */
export const supplierClasses = classes('supplierClasses', (id) => suppliers.count({ classId: id }) > 0)

/** The suppliers in a class and those below it, or in all classes for 0, whose name holds the searched text. */
export function findSuppliers(comId: number, condition = '', classId = 0): Stored<Supplier>[] {
  // For class 0, `inside` stays 0 and the filter lets every class through. Otherwise it is a set
  // of ids: searching 仓储设备商 also finds a supplier in 重型货架, two levels down.
  const [text, inside] = [condition.trim(), classId && supplierClasses.within(classId)]
  return suppliers.where(
    (supplier) => supplier.comId === comId && supplier.name.includes(text) && (!inside || inside.has(supplier.classId)),
  )
}

seedOnce('suppliers', () => {
  const comId = 100001
  // Returns the new ids by class name, so a name used twice in this tree could not be told apart
  // below.
  const ids = supplierClasses.plant(comId, {
    仓储设备商: { 货架厂: { 重型货架: {}, 轻型货架: {} }, 托盘厂: {}, 叉车与配件: {} },
    酒店用品商: {},
    家具厂: {},
    包装与耗材: {},
  })
  // Only the name is required. Whoever has one phone number gives it third, as `tel1`.
  type Contact = [name: string, post?: string, tel1?: string, tel2?: string]
  // Everything after the fourth entry is a contact, so a supplier without any simply ends at its
  // description.
  const seeds: [name: string, className: string, addr: string, description: string, ...Contact[]][] = [
    [
      '无锡钢立货架有限公司',
      '重型货架',
      '锡山区友谊北路88号,江苏省无锡市锡山区',
      '横梁式、阁楼式货架',
      ['徐工', '销售经理', '13912340001', '0510-88120016'],
      ['姚会计', '财务', '0510-88120018'],
    ],
    [
      '宁波海曙塑托厂',
      '托盘厂',
      '古林镇工业园3号,浙江省宁波市海曙区',
      '川字、田字塑料托盘',
      ['俞建国', '厂长', '13912340002'],
    ],
    [
      '南通锦棉纺织有限公司',
      '酒店用品商',
      '川姜镇家纺城C区12号,江苏省南通市通州区',
      '酒店床品、毛巾、浴袍',
      ['沈丽', '客户经理', '13912340003'],
    ],
    [
      '景德镇青禾陶瓷',
      '酒店用品商',
      '陶阳南路16号,江西省景德镇市珠山区',
      '日用瓷，可印标识',
      ['胡师傅', '', '13912340004'],
    ],
    [
      '佛山乐坐家具厂',
      '家具厂',
      '龙江镇东华路21号,广东省佛山市顺德区',
      '办公桌椅，七天出货',
      ['梁敏', '跟单', '13912340005'],
    ],
    [
      '苏州恒立轻型货架厂',
      '轻型货架',
      '渭塘镇凤阳路230号,',
      '中型、轻型货架，可上门测量',
      ['顾卫东', '', '13912340006'],
    ],
    [
      '合肥力达叉车销售服务有限公司',
      '叉车与配件',
      '经开区紫云路1018号,安徽省合肥市蜀山区',
      '电动叉车销售、租赁和保养',
      ['程凯', '区域经理', '13912340007'],
      ['汪师傅', '售后', '13912340017'],
    ],
    ['上海嘉定木托盘加工点', '托盘厂', '外冈镇瞿门路', '', ['老曹', '', '13912340008']],
    [
      '东莞智坐人体工学椅有限公司',
      '家具厂',
      '厚街镇家具大道99号,广东省东莞市厚街镇',
      '办公椅、会议椅',
      ['黎小姐', '大客户部', '13912340009'],
    ],
    [
      '昆山顺丰源纸箱包装厂',
      '包装与耗材',
      '千灯镇石浦中路55号,江苏省苏州市昆山市',
      '三层、五层瓦楞纸箱，三天交货',
      ['朱静', '业务', '13912340010'],
    ],
    [
      '义乌万粘胶带',
      '包装与耗材',
      '北苑街道雪峰西路,浙江省金华市义乌市',
      '封箱胶带、缠绕膜',
      ['骆阿姨', '', '13912340011'],
    ],
    ['太仓港恒达标签打印', '包装与耗材', '', '热敏标签、碳带'],
    [
      '杭州临平办公用品批发部',
      '',
      '星桥街道天都路16号,浙江省杭州市临平区',
      '文具、打印纸，当天送货',
      ['钟老板', '', '13912340013'],
    ],
  ]
  // Only the first supplier gets a web address, a picture and a file. A class name without an id
  // files the supplier under 0. Creators rotate through three people, and creation days rise by
  // 13: the first lies 210 days back, the thirteenth 12 * 13 - 210 = -54, so a much longer list
  // would reach into the future.
  seeds.forEach(([name, className, addr, mainProduct, ...contacts], index) =>
    suppliers.add({
      comId,
      classId: ids[className] ?? 0,
      name,
      mainProduct,
      addr,
      url: index ? '' : 'https://www.example.com/gangli',
      imgUrl: index ? '' : '/admin/static/suppliers/licence.svg',
      fileUrl: index ? '' : '/admin/static/moments/warehouse.svg',
      contacts: contacts.map(([name, post = '', tel1 = '', tel2 = '']) => ({ name, post, tel1, tel2 })),
      createUserId: [24, 20, 37][index % 3]!,
      createtime: `${dayFromNow(index * 13 - 210)} 10:20:00`,
    }),
  )
})
