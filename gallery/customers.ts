/*
 * Makes up 260 customers in memory and answers searches among them in pages of 20. Removing one
 * replaces the exported array, and later searches read the new one.
 */
import { chosenRecords } from '@/pages/service/chosenRecords'
import { Refusal } from '@/pages/service/request'

export interface Customer {
  id: number
  name: string
  contact: string
  avatar: string
}

const names = [
  '远山贸易',
  '青禾设计',
  '北辰电子科技（上海）有限公司华东区第三销售服务中心',
  '云舒文化',
  '和记建材',
  '南风物流',
]
const places = ['上海', '苏州', '杭州', '宁波', '无锡', '绍兴', '嘉兴']
const contacts = ['李明', '欧阳静怡', '王建国', '陈晓岚', '周思远']
/**
 * Place and name step on together: id 0 is 上海远山贸易, id 1 苏州青禾设计. With 7 places and 6 names, the
 * pairs repeat after 42.
 */
export let customers: Customer[] = Array.from({ length: 260 }, (_, id) => ({
  id,
  name: places[id % places.length] + names[id % names.length]!,
  contact: contacts[id % contacts.length]!,
  avatar: '',
}))

export function removeCustomer(id: number): void {
  customers = customers.filter((customer) => customer.id !== id)
}

const wait = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds))
let failed = false

/** Plays a server that is slow for short searches and fails every other time on the third page. */
export async function findCustomers(page: number, search: string, place: string) {
  // The answer to one character can arrive after that to a longer search typed later.
  await wait(search.length === 1 ? 900 : 150)
  // Any other page clears the flag too, so the next call for page 2 fails again.
  failed = page === 2 && !failed
  if (failed) throw new Refusal('网络错误')
  const found = customers.filter(({ name }) => name.includes(search) && name.startsWith(place))
  return { rows: found.slice(page * 20, page * 20 + 20), pages: Math.ceil(found.length / 20), total: found.length }
}

export const customerPlaces = places.map((text) => ({ text, value: text }))

export const chosenCustomers = chosenRecords('democustomers')
