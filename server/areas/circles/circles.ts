import type { CircleRecord } from '../../../src/pages/quanzih5/types.ts'
import { type Call, endpoint, ok, personOf, refuse, type Stored } from '../../core/index.ts'
import { addCircle, type Circle, circles, removeCircle } from '../../registers/circles.ts'

const record = (call: Call, circle: Stored<Circle>): CircleRecord => ({
  ...circle,
  img: call.withAddresses(circle.img),
  quanBanner: call.withAddresses(circle.quanBanner),
  schoolQuan: '',
})

endpoint('circleDetial', (call) => {
  const circle = circles.get(call.text('id'))
  return ok({ quanDetial: circle ? [record(call, circle)] : [] })
})

endpoint('addCircle', (call) => {
  const name = call.text('name').trim()
  if (!name) refuse('请输入圈子名称')
  addCircle({
    name,
    img: call.text('img'),
    quanBanner: call.text('quanBanner'),
    addr: call.text('addr'),
    trade: call.text('trade'),
    creId: personOf(call.text('creId')).id,
  })
  return ok()
})

endpoint('delQuan', (call) => {
  const circle = circles.get(call.text('friendQuanId')) ?? refuse('该圈子已删除')
  if (circle.creId !== call.number('userId')) refuse('只有创建者可以删除圈子')
  removeCircle(circle.id)
  return ok()
})
