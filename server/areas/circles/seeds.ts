/*
 * Lays sample data for the circles in one run of `seedOnce`: member profiles, held cards, circles
 * with their members, and enterprises. Names, phones and birthdays are taken from `people`, so the
 * persons listed here must exist already, and `told` and `employers` add the rest. Circles are
 * made through the register's own functions, while profiles, cards and enterprises are added
 * directly.
 */
import { people, seedOnce } from '../../core/index.ts'
import { dayFromNow } from '../../core/times.ts'
import { addCircle, circleProfiles, joinCircle } from '../../registers/circles.ts'
import { enterprises } from './enterprises.ts'
import { heldCards } from './members.ts'

/**
 * The loop below unpacks the entries by position, so their order counts. The fifth, `graduated`,
 * is stored as `startScholl`.
 */
type Told = [
  id: number,
  school: string,
  eductionBackground: string,
  skill: string,
  graduated: string,
  trade: string,
  ancestralPlace: string,
  state: 0 | 1,
]

/**
 * The last value decides about phone and email: 0 shows them to everybody, as for person 1, and 1
 * only to holders of the card, as for person 2.
 */
const told: Told[] = [
  [1, '上海财经大学', '硕士', '国际贸易', '2008-06-30', '酒店用品贸易', '浙江省绍兴市', 0],
  [2, '东华大学', '本科', '市场营销', '2012-06-30', '酒店用品贸易', '江苏省南通市', 1],
  [24, '宁波大学', '本科', '物流管理', '2013-07-01', '酒店用品贸易', '浙江省宁波市', 1],
  [25, '浙江工商大学', '本科', '工商管理', '2011-06-30', '酒店用品贸易', '浙江省杭州市', 0],
  [51, '同济大学', '硕士', '工业设计', '2010-06-30', '品牌与包装设计', '安徽省黄山市', 0],
  [52, '中国美术学院', '本科', '视觉传达', '2015-06-30', '品牌与包装设计', '浙江省湖州市', 1],
  [53, '上海大学', '本科', '插画', '2018-06-30', '品牌与包装设计', '江西省景德镇市', 1],
]

/**
 * By company id. Each person in `told` must work for one of these, or unpacking the entry fails.
 * The description serves twice, as `classN` in profiles and as the text of the company's own
 * enterprise.
 */
const employers: Record<number, [name: string, about: string]> = {
  100001: ['远山贸易', '为酒店和民宿供应布草、餐具与客房用品，在上海和苏州设仓，当天下单次日送达。'],
  100002: ['青禾设计', '十二个人的设计工作室，做品牌、包装和展陈，客户多是食品与生活用品公司。'],
}

seedOnce('circleMembers', () => {
  for (const [id, school, eductionBackground, skill, startScholl, trade, ancestralPlace, state] of told) {
    const { name, sex, phone, birthday, responseName, comId } = people.get(id)!
    const [workUnit, classN] = employers[comId]!
    circleProfiles.add({
      id,
      name,
      sex: sex === 1 ? 1 : 0,
      birthday: birthday.slice(0, 10),
      addr: '上海市',
      ancestralPlace,
      state,
      phone,
      email: `${phone}@example.com`,
      school,
      skill,
      startScholl,
      eductionBackground,
      trade,
      workUnit,
      currentPosition: responseName,
      classN,
    })
  }
  // Person 1 holds these two cards, but neither 51 nor 24 holds one of person 1.
  heldCards.add({ userId: 1, gUserId: 51, creTime: `${dayFromNow(-40)} 16:20:11` })
  heldCards.add({ userId: 1, gUserId: 24, creTime: `${dayFromNow(-12)} 09:41:37` })

  // The first id is the creator, who alone may delete the circle, and the others join: in `[25,
  // 51]` 25 founds it and 51 joins.
  const circle = (
    img: string,
    name: string,
    { addr = '', trade = '', schoolQuan = '' },
    [creId, ...others]: [number, ...number[]],
  ) => {
    const logo = `/admin/static/circles/${img}.svg`
    const { id } = addCircle({ name, img: logo, quanBanner: '', addr, trade, schoolQuan, creId })
    for (const userId of others) joinCircle(id, userId)
  }
  circle('suzhou', '苏州企业家联谊会', { addr: '江苏省苏州市' }, [25, 51])
  circle('storage', '仓储与供应链同行', { addr: '上海市', trade: '物流' }, [24, 2, 25])
  circle('school', '东华大学上海校友会', { addr: '上海市', schoolQuan: '东华大学' }, [2])

  // The first entry of `more` is the description, the rest are images joined into one text:
  // `recruit/mumian` and `moments/cake` become
  // `/admin/static/recruit/mumian.svg,/admin/static/moments/cake.svg`.
  const enterprise = (
    name: string,
    trade: string,
    addr: string,
    addrDetial: string,
    business: string,
    more: string[],
  ) =>
    enterprises.add({
      name,
      trade,
      addr,
      addrDetial,
      business,
      phone: '021-55550000',
      describer: more[0]!,
      avatar: more
        .slice(1)
        .map((file) => `/admin/static/${file}.svg`)
        .join(),
    })
  enterprise('木棉食品', '食品加工', '江苏省苏州市吴中区', '东吴南路 118 号', '糕点、礼盒与企业定制', [
    '自有工厂，最小起订量 200 盒，可以代为设计礼盒并直接寄给收件人。',
    'recruit/mumian',
    'moments/cake',
  ])
  enterprise('云帆物流', '物流', '上海市浦东新区', '航头路 1588 号', '长三角城配与冷链', [
    '每天两班往返苏州、杭州和宁波，冷链车全程记录温度。',
    'recruit/yunfan',
    'moments/warehouse',
  ])
  enterprise('青禾设计', '设计', '上海市静安区', '康定路 358 号 3 楼', '品牌、包装和展陈设计', [
    employers[100002]![1],
    'circles/design',
    'circles/studio',
    'moments/desk',
  ])
  // Added last, so it leads the list, which runs from the newest to the oldest.
  enterprise('远山贸易', '贸易', '上海市闵行区', '申长路 990 号', '酒店布草、餐具与客房用品', [
    employers[100001]![1],
    'moments/booth',
    'moments/warehouse',
  ])
})
