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
  contacts: { name: string; post: string; tel1: string; tel2: string }[]
  createUserId: number
  createtime: string
}

export const suppliers = records<Supplier>('suppliers')
export const supplierClasses = classes('supplierClasses', (id) => suppliers.count({ classId: id }) > 0)

/** The suppliers filed in a class, or in all classes for 0, whose name holds the searched text. */
export const findSuppliers = (comId: number, condition = '', classId = 0): Stored<Supplier>[] =>
  suppliers.where(
    (supplier) =>
      supplier.comId === comId &&
      supplier.name.includes(condition.trim()) &&
      (!classId || supplier.classId === classId),
  )

seedOnce('suppliers', () => {
  const yuanshan = 100001
  const ids = supplierClasses.plant(yuanshan, { 仓储设备商: { 货架厂: {}, 托盘厂: {} }, 酒店用品商: {}, 家具厂: {} })
  const supplier = (name: string, className: string, addr: string, contact: [string, string, string], text: string) =>
    suppliers.add({
      comId: yuanshan,
      classId: ids[className]!,
      name,
      mainProduct: text,
      addr,
      url: '',
      imgUrl: '',
      fileUrl: '',
      contacts: [{ name: contact[0], post: contact[1], tel1: contact[2], tel2: '' }],
      createUserId: 23,
      createtime: `${dayFromNow(-200)} 10:20:00`,
    })
  supplier(
    '无锡钢立货架有限公司',
    '货架厂',
    '锡山区友谊北路88号,江苏省无锡市锡山区',
    ['徐工', '销售经理', '13912340001'],
    '横梁式、阁楼式货架',
  )
  supplier(
    '宁波海曙塑托厂',
    '托盘厂',
    '古林镇工业园3号,浙江省宁波市海曙区',
    ['俞建国', '厂长', '13912340002'],
    '川字、田字塑料托盘',
  )
  supplier(
    '南通锦棉纺织有限公司',
    '酒店用品商',
    '川姜镇家纺城C区12号,江苏省南通市通州区',
    ['沈丽', '客户经理', '13912340003'],
    '酒店床品、毛巾、浴袍',
  )
  supplier(
    '景德镇青禾陶瓷',
    '酒店用品商',
    '陶阳南路16号,江西省景德镇市珠山区',
    ['胡师傅', '', '13912340004'],
    '日用瓷，可印标识',
  )
  supplier(
    '佛山乐坐家具厂',
    '家具厂',
    '龙江镇东华路21号,广东省佛山市顺德区',
    ['梁敏', '跟单', '13912340005'],
    '办公桌椅，七天出货',
  )
})
