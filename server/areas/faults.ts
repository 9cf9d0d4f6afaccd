import { people, refuse } from '../core/index.ts'
import { allNames } from '../core/catalogue.ts'
import { deskAction, deskList } from '../core/desk.ts'
import { currentFaults, type Fault, fates, order, takeAllBack, takeBack } from '../core/faults.ts'

/** Requests that are no endpoints. */
const places = {
  'POST /bucket/': '上传文件',
  'GET /bucket/': '图片和文件',
  'GET /admin/upload/': '管理服务器上的图片',
  'GET /menu/': '菜单图标',
  'GET /map/': '地址查询',
  'POST /assistant/': '智能助手',
  'GET /assets/': '页面程序',
}

deskAction('fault', {
  title: '制造故障',
  fields: {
    request: {
      label: '请求（接口名，或方法和路径的开头）',
      choices: { ...places, ...Object.fromEntries(allNames.map((name) => [name, name])) },
      open: true,
    },
    fate: { label: '结果', choices: fates },
    text: '拒绝的提示（可留空）',
    seconds: '几秒后（晚答复留空为 6 秒）',
    phone: '只对谁（手机号，留空为所有人；须在此浏览器登录过）',
    times: '几次（留空为直到撤回）',
  },
  run({ request = '', fate = 'refuse', text, seconds, phone, times }) {
    if (!allNames.includes(request) && !/^(GET|POST) \//.test(request)) refuse('没有这个接口')
    if (!Object.hasOwn(fates, fate)) refuse('没有这种结果')
    const person = phone ? (people.find({ phone, state: 0 }) ?? refuse('没有这个手机号')) : undefined
    order({
      request,
      fate: fate as Fault['fate'],
      text: text || '服务器繁忙，请稍后再试',
      seconds: Number(seconds) || (fate === 'late' ? 6 : 0),
      userId: person?.id ?? 0,
      left: Number(times) || Infinity,
    })
  },
})

deskAction('mend', {
  title: '撤回故障',
  fields: {
    request: {
      label: '请求',
      choices: () => ({ '': '全部', ...Object.fromEntries(currentFaults().map(({ request }) => [request, request])) }),
    },
  },
  run: ({ request }) => (request ? takeBack(request) : takeAllBack()),
})

deskList('生效中的故障', () =>
  currentFaults().map(({ request, fate, seconds, userId, left }) =>
    [
      request,
      fates[fate],
      seconds && `等待 ${seconds} 秒`,
      userId && `只对${people.get(userId)?.name}`,
      left < Infinity && `还有 ${left} 次`,
    ]
      .filter(Boolean)
      .join('，'),
  ),
)
