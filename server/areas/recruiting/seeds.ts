/*
 * Builds the starting content of the job board from compact tables. Each row of `lines` names a
 * position in `boardCompanies`, and the same position in `writers` gives the person behind the ad,
 * so these two arrays must keep the same order and length. The kind of work in a row then picks
 * its description from `duties`. Rows of `seekers` become resumes whose author ids and phone
 * endings are derived from their position. The results are plain records without ids, and resumes
 * carry an age in days instead of a date, which the seeding code turns into a time.
 */
import type { NewsItem } from '../../../src/pages/application/recruit/types.ts'
import type { StoredAd, StoredCompany, StoredResume } from '../recruiting.ts'

/** The companies of the board. Two of them have people who use this server. */
export const boardCompanies: StoredCompany[] = [
  {
    companyName: '远山贸易',
    comid: 100001,
    people: 30,
    importImage: '',
    allImage: '/admin/static/moments/warehouse.svg,/admin/static/moments/booth.svg',
    companyContent:
      '远山贸易成立于2009年，主营日用百货与包装材料的进出口，在华东、华南设有销售组，仓库面积一万二千平方米。',
    address: '上海市浦东新区世纪大道1500号',
    manageName: '陈晓岚',
    iphone: '021-58880001',
    email: 'hr@yuanshan.example',
  },
  {
    companyName: '云帆物流',
    comid: 200002,
    people: 200,
    importImage: '/admin/static/recruit/yunfan.svg',
    allImage: '/admin/static/moments/warehouse.svg',
    companyContent:
      '云帆物流为制造业客户提供仓储、干线运输和城市配送服务。\n自有车辆一百六十台，日均处理订单三万余件。',
    address: '上海市青浦区华新镇纪鹤公路2189号',
    manageName: '顾长风',
    iphone: '021-59790002',
    email: 'hr@yunfan.example',
  },
  {
    companyName: '木棉食品',
    comid: 200003,
    people: 80,
    importImage: '/admin/static/recruit/mumian.svg',
    allImage: '/admin/static/moments/cake.svg,/admin/static/moments/booth.svg',
    companyContent: '木棉食品专注烘焙与轻食，在上海有十四家门店和一座中央厨房。',
    address: '上海市徐汇区龙华中路596号',
    manageName: '苏木',
    iphone: '021-64380003',
    email: 'hr@mumian.example',
  },
  {
    companyName: '启明仪器',
    comid: 200004,
    people: 150,
    importImage: '/admin/static/recruit/qiming.svg',
    allImage: '',
    companyContent: '启明仪器研发和生产工业检测设备，产品用于新能源、汽车和半导体行业，拥有专利九十余项。',
    address: '上海市闵行区紫星路588号',
    manageName: '程启',
    iphone: '021-54710004',
    email: 'hr@qiming.example',
  },
  {
    companyName: '拾光文创',
    comid: 200005,
    people: 25,
    importImage: '/admin/static/recruit/shiguang.svg',
    allImage: '/admin/static/moments/desk.svg',
    companyContent: '拾光文创为博物馆和城市品牌设计文创产品。团队年轻，弹性工作。',
    address: '上海市杨浦区大学路248号',
    manageName: '时光',
    iphone: '021-65110005',
    email: 'hr@shiguang.example',
  },
  {
    companyName: '青禾设计',
    comid: 100002,
    people: 12,
    importImage: '',
    allImage: '/admin/static/moments/desk.svg',
    companyContent: '青禾设计工作室提供品牌、包装和插画设计。',
    address: '江苏省苏州市姑苏区平江路88号',
    manageName: '何青',
    iphone: '',
    email: 'hr@qinghe.example',
  },
  {
    companyName: '江南织造技术有限公司',
    comid: 200007,
    people: 320,
    importImage: '',
    allImage: '',
    companyContent: '',
    address: '浙江省杭州市萧山区市心北路66号',
    manageName: '',
    iphone: '0571-82880007',
    email: 'hr@jiangnan.example',
  },
]

/** Who writes the ads of each company. */
const writers = [
  { id: 32, name: '欧阳明月', post: '人事专员', phone: '13800000112' },
  { id: 9002, name: '邵佳', post: '招聘主管', phone: '13800009002' },
  { id: 9003, name: '葛晓彤', post: '人事经理', phone: '13800009003' },
  { id: 9004, name: '付蕾', post: '人力资源经理', phone: '13800009004' },
  { id: 9005, name: '莫语', post: '合伙人', phone: '13800009005' },
  { id: 51, name: '何青', post: '创始人', phone: '13800000011' },
  { id: 9007, name: '沈玉兰', post: '', phone: '0571-82880007' },
]

/**
 * Each key must equal a tag in `lines` character for character, since it is looked up by that text
 * and a tag that is not found leaves the ad with an empty description. The line breaks are part of
 * the stored text.
 */
const duties: Record<string, string> = {
  销售专员: '1、开发和维护区域内的客户；\n2、跟进报价、合同和回款；\n3、每周整理客户反馈。',
  运营: '1、负责线上店铺和内容账号的日常运营；\n2、策划促销活动并复盘数据。',
  技术开发: '1、参与产品的设计与开发；\n2、编写测试和技术文档；\n3、协助解决客户现场的问题。',
  行政: '1、负责办公用品、会议和差旅的安排；\n2、维护办公环境。',
  客服: '接听客户来电，记录并跟进问题直到解决。',
  仓储物流: '1、收发货物并核对单据；\n2、定期盘点；\n3、遵守现场安全规定。',
  设计: '独立完成品牌与包装设计，与印刷厂沟通打样。',
  财务: '1、审核日常报销和付款；\n2、按时完成纳税申报；\n3、编制月度报表。',
  市场营销: '策划展会和线上推广，管理宣传预算。',
}

/** Company, position, kind, salary, city, experience, benefits, recommended. */
type Line = [number, string, keyof typeof duties | '', string, string, string, string, 1?]
/**
 * The first number counts from 0 and selects both company and writer: 6 stands for the seventh
 * company, `comid` 200007, and writer 9007. Inserting or moving a company therefore shifts the ads
 * of all that follow it unless these numbers and `writers` change too. Order matters as well,
 * because the board shows later rows first. Several rows leave the tag, experience or benefits
 * empty, which gives the lists and filters incomplete ads to deal with.
 */
const lines: Line[] = [
  [6, '缝纫机维修工', '', '7000-9000', '杭州市', '', ''],
  [1, '仓库管理员', '仓储物流', '5500-7000', '上海市', '1年以上', '包吃住,加班补贴'],
  [1, '叉车司机', '仓储物流', '6500-8500', '上海市', '持证上岗', '包吃住'],
  [2, '门店店长', '运营', '8000-12000', '上海市', '3年以上', '年终奖,体检'],
  [2, '烘焙师', '', '7000-10000', '上海市', '2年以上', '包吃住,年终奖,体检', 1],
  [3, '嵌入式软件工程师', '技术开发', '18000-28000', '上海市', '3年以上', '年终奖,周双休,体检', 1],
  [3, '机械工程师', '技术开发', '14000-20000', '上海市', '3-5年', '年终奖,周双休'],
  [
    3,
    '售后工程师（华南区，需经常出差，有工业检测设备现场调试经验者优先）',
    '客服',
    '9000-13000',
    '深圳市',
    '2年以上',
    '加班补贴,年终奖,包吃住,周双休,团建年会,体检',
  ],
  [4, '插画师', '设计', '9000-14000', '上海市', '不限', '周双休,团建年会', 1],
  [4, '新媒体运营', '运营', '7000-10000', '上海市', '1年以上', '周双休'],
  [5, '平面设计师', '设计', '7000-11000', '苏州市', '2年以上', '周双休,年终奖'],
  [5, '行政助理', '行政', '4500-6000', '苏州市', '不限', '周双休'],
  [6, '外贸业务员', '销售专员', '6000-15000', '杭州市', '英语六级', '年终奖,包吃住'],
  [6, '质检员', '', '面议', '杭州市', '', '包吃住'],
  [1, '配送调度', '仓储物流', '7000-9000', '上海市', '2年以上', '加班补贴,体检'],
  [1, '客服专员', '客服', '5000-6500', '南京市', '不限', '周双休'],
  [2, '市场专员', '市场营销', '7000-9000', '上海市', '1-3年', '年终奖,周双休'],
  [2, '会计', '财务', '8000-10000', '上海市', '3年以上', '周双休,体检'],
  [3, '测试工程师', '技术开发', '12000-18000', '苏州市', '2年以上', '周双休,年终奖'],
  [3, '大客户销售经理', '销售专员', '15000-30000', '北京市', '5年以上', '年终奖,体检', 1],
  [4, '产品策划', '市场营销', '10000-15000', '上海市', '3年以上', '周双休,团建年会'],
  [0, '采购专员', '', '6500-8500', '上海市', '1年以上', '周双休,年终奖'],
  [0, '外贸跟单', '销售专员', '6000-8000', '上海市', '不限', '周双休', 1],
  [0, '华南区销售代表', '销售专员', '6000-12000', '广州市', '1年以上', '年终奖,加班补贴,体检'],
  [5, '实习插画师', '设计', '150元/天', '苏州市', '在校生可', ''],
]

/**
 * For the row that starts with 2 and ends with 1, company 200003 and writer 9003 are joined. Its
 * empty tag finds no duties, so the description is '', and the trailing 1 becomes `recommended:
 * true`; rows without it become false.
 */
export const jobAds: StoredAd[] = lines.map(([at, name, tag, money, city, experience, benefits, recommended]) => {
  // The `!` only quiets the compiler: a number beyond the last company would make this
  // destructuring throw while the module loads.
  const { companyName, address, comid } = boardCompanies[at]!
  // A writer's id ends up as the ad's `creId`, the value that `updateRecruitment` compares with
  // the caller, so these people are the ones who may edit or delete the seeded ads.
  const writer = writers[at]!
  return {
    name,
    money,
    workAddr: city,
    workExpressice: experience,
    positonDescrib: duties[tag] ?? '',
    positonTag: tag,
    positongWelfare: benefits,
    userName: writer.name,
    userPosition: writer.post,
    companyName,
    companyAddr: address,
    userAvatar: '',
    copanyAvatar: '',
    phone: writer.phone,
    creId: writer.id,
    comid,
    recommended: Boolean(recommended),
  }
})

/** Name, sex, birth month, education, city, position, salary, strengths, days since the last change. */
type Seeker = [string, string, string, string, string, string, string, string, number]
/**
 * Rows run from the most recently changed to the oldest, 1 to 20 days, which is also the order the
 * resume list shows. One row has nothing but a name, a sex and its 8 days, and so stands for a
 * resume that was hardly filled in; another has a position but no strengths.
 */
const seekers: Seeker[] = [
  ['郑思齐', '男', '1994-03', '本科', '上海市', '供应链主管', '12000-15000', '熟悉进出口流程，带过八人团队', 1],
  ['苗青青', '女', '1999-08', '大专', '上海市', '行政助理', '5000-6000', '细心，打字快', 1],
  ['卢飞', '男', '1988-11', '高中', '上海市', '货车司机', '9000', 'A2驾照，十二年无事故', 2],
  [
    '雷雨桐',
    '女',
    '2001-06',
    '本科',
    '杭州市',
    '平面设计师',
    '7000-9000',
    '作品集可面谈时带来，擅长包装设计和字体设计',
    2,
  ],
  ['潘越', '男', '1996-01', '硕士', '上海市', '嵌入式工程师', '25000', '五年工业设备开发经验', 3],
  ['崔莹', '女', '1992-09', '本科', '上海市', '会计', '9000-11000', '中级会计师', 4],
  ['尹东', '男', '1985-05', '大专', '苏州市', '厂长', '面议', '', 5],
  ['贺兰', '女', '1997-12', '本科', '北京市', '市场专员', '8000-10000', '策划过三场行业展会', 6],
  ['史强', '男', '', '', '', '', '', '', 8],
  ['龚雪', '女', '2000-02', '本科', '上海市', '新媒体运营', '8000', '账号从零做到十万粉丝', 9],
  ['万里', '男', '1990-07', '本科', '广州市', '销售经理', '15000-20000', '华南区渠道资源丰富', 12],
  ['黎明', '男', '1998-04', '大专', '上海市', '仓库管理员', '6000-7000', '会用仓库管理系统', 15],
  ['施雅', '女', '1993-10', '本科', '南京市', '客服主管', '8000-10000', '普通话一级乙等', 20],
]

/**
 * The position in `seekers` drives the derived values. Index 3 gives a phone ending in 03, the
 * author id 9103 and a start year of 2016 + 3 = 2019; index 7 wraps round to 2016 + 1 = 2017.
 * Padding to two digits keeps the phones equally long up to index 99. An empty `hopePosition`
 * marks an unfilled resume, so the row at index 8 gets neither phone nor experience, but still has
 * the author id 9108. Inserting a row in the middle changes the ids and phones of those after it.
 */
export const resumes: (Omit<StoredResume, 'creTime' | 'updateCreTime'> & { days: number })[] = seekers.map(
  ([name, sex, birthday, education, addr, hopePosition, hopeSalary, advantage, days], index) => ({
    name,
    sex,
    birthday,
    phone: hopePosition ? `138000091${String(index).padStart(2, '0')}` : '',
    education,
    addr,
    hopePosition,
    hopeSalary,
    advantage,
    experience: hopePosition ? `${2016 + (index % 6)}年至今，在同行业公司任职，负责${hopePosition}相关工作。` : '',
    avatar: '',
    creId: 9100 + index,
    days,
  }),
)

/** The newest last. */
export const news: NewsItem[] = [
  {
    title: '春季招聘会将在浦东举行',
    imgUrl: '/admin/static/moments/booth.svg',
    ziXunContent:
      '本市春季综合招聘会设展位三百个，涵盖制造、物流、商贸和文创行业。\n求职者凭身份证免费入场，现场提供简历打印和职业咨询。企业报名请提前两周提交营业执照和岗位清单。',
  },
  {
    title: '仓储物流岗位需求上升',
    imgUrl: '/admin/static/moments/warehouse.svg',
    ziXunContent:
      '平台统计显示，仓储物流类岗位比上季度增加两成，叉车司机和配送调度最为紧缺。持有特种设备作业证的求职者平均三天内收到面试邀请。',
  },
  {
    title: '写好一份简历的五个要点',
    imgUrl: '/admin/static/moments/desk.svg',
    ziXunContent:
      '一、把最近的经历写在最前面；\n二、用数字说明成果；\n三、针对岗位调整内容；\n四、控制在一页以内；\n五、留下能接通的电话。',
  },
]
