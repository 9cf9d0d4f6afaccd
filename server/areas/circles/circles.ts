/*
 * Answers the requests to show, found, delete, list and join circles. Circles and memberships lie
 * in a register shared with other areas and change through its functions `addCircle`, `joinCircle`
 * and `removeCircle`. `record` shapes a circle for the page in the detail and the list alike, and
 * the list adds the member counts.
 */
import type { CircleRecord } from '../../../src/pages/quanzih5/types.ts'
import { endpoint, gone, ok, pageOf, personOf, refuse, type Stored } from '../../core/index.ts'
import { addCircle, type Circle, circleMembers, circles, joinCircle, removeCircle } from '../../registers/circles.ts'

/**
 * The order matters: the empty `schoolQuan` gives way to the circle's own, while the completed
 * image addresses replace the stored ones.
 */
const record = (call: { withAddresses: (text: string) => string }, circle: Stored<Circle>): CircleRecord => ({
  schoolQuan: '',
  ...circle,
  img: call.withAddresses(circle.img),
  quanBanner: call.withAddresses(circle.quanBanner),
})

// An unknown id gives an empty list instead of a refusal.
endpoint('circleDetial', (call) => {
  const circle = circles.get(call.text('id'))
  return ok({ quanDetial: circle ? [record(call, circle)] : [] })
})

endpoint('addCircle', (call) => {
  const name = call.text('name').trim()
  if (!name) refuse('请输入圈子名称')
  const { img = '', quanBanner = '', addr = '', trade = '' } = call.sent('img', 'quanBanner', 'addr', 'trade')
  addCircle({ name, img, quanBanner, addr, trade, creId: personOf(call.text('creId')).id })
  return ok()
})

endpoint('delQuan', (call) => {
  const circle = circles.get(call.text('friendQuanId')) ?? gone('该圈子已删除')
  if (circle.creId !== call.number('userId')) refuse('只有创建者可以删除圈子')
  removeCircle(circle.id)
  return ok()
})

/** What the filter of all circles leaves, by its number: a place's, an industry's or a school's. */
const kinds: Record<string, (circle: Circle) => boolean> = {
  // A circle with a trade or a school is no longer a place's: one with 上海市 and 物流 falls under 2
  // and not under 1.
  1: ({ addr, trade, schoolQuan }) => Boolean(addr) && !trade && !schoolQuan,
  2: ({ trade }) => Boolean(trade),
  3: ({ schoolQuan }) => Boolean(schoolQuan),
}

// A flag without an entry in `kinds` filters nothing. `falg` counts the user's own membership, so
// 0 means they have not joined.
endpoint('selectAllQuanlist', (call) => {
  const [flag, userId] = [call.text('flag'), call.number('userId')]
  const found = circles
    .where((circle) => circle.name.includes(call.text('condition').trim()) && (kinds[flag]?.(circle) ?? true))
    .map((circle) => ({
      ...record(call, circle),
      quanCount: circleMembers.count({ quanId: circle.id }),
      falg: circleMembers.count({ quanId: circle.id, userId }),
    }))
  // Sorted before the pages are cut, so the largest circles come first across all pages.
  if (flag === '0') found.sort((one, other) => other.quanCount - one.quanCount)
  const { rows, pages } = pageOf(found, call.number('pageNumber'))
  return ok({ allQuanList: rows, page: { pages } })
})

endpoint('addQuanForUser', (call) => {
  const circle = circles.get(call.text('friendQuanid')) ?? gone('该圈子已删除')
  joinCircle(circle.id, personOf(call.text('userId')).id)
  return ok()
})
