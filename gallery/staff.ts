import { signIn } from '@/pages/login/api'
import { getUserStorageSync, setUserStorage } from '@/pages/service/currentUser'
import type { PersonLetterGroup } from '@/pages/service/people'
import { initialOf } from '@/platform/pinyin'

/** Pickers ask the development server for a company's people: as one of its staff, unless somebody is signed in. */
export async function signInForPickers(): Promise<void> {
  if (getUserStorageSync()) return
  const user = await signIn('13800000003', 'wenvora123').catch(() => undefined)
  if (user) setUserStorage(user)
}

const surnames = [
  ...'王李张刘陈杨黄赵周吴徐孙马朱胡林郭何高罗郑梁谢宋唐许邓冯韩曹曾彭萧蔡潘田董袁余叶蒋杜苏魏程吕丁沈任姚卢傅钟姜崔谭廖范汪陆金石戴贾韦夏邱方侯邹熊孟秦白江阎薛尹段雷黎史龙陶贺顾毛郝龚邵万钱严覃武莫孔欧倪安齐',
]
const givenNames = ['子涵', '雨桐', '建国', '伟', '思远', '静', '梓萱', '浩然', '丽华', '敏', '一鸣', '晓东', '若曦']
const posts = ['销售代表', '工程师', '仓管员', '会计', '采购专员', '客服', '华东大区渠道销售与客户成功部高级区域经理']

/** A company of any size, grouped as the admin server groups it; a few names begin with no letter. */
export function company(size: number): PersonLetterGroup[] {
  const groups = new Map<string, PersonLetterGroup>()
  for (let id = 1; id <= size; id++) {
    const ending = givenNames[id % givenNames.length]!
    const name = id % 500 === 7 ? `${id}号临时工` : surnames[(id * 7) % surnames.length]! + ending
    const initial = initialOf(name)
    const later = /[A-Z]/.test(initial) ? initial : '#'
    const group = groups.get(later) ?? { later, data: [] }
    groups.set(later, group)
    group.data.push({ id, name, deptname: '销售部', phone: `1390000${id}`, positionName: posts[id % posts.length] })
  }
  return [...groups.values()]
}
