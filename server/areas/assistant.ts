import { web } from '../core/http.ts'

/** Stands in for the service that generates the assistant's answers: knows a few things about the app. */
const known: [about: RegExp, answer: string][] = [
  [
    /请假|休假/,
    '请假可以这样申请：\n1. 打开“应用”，选择“审批申请”；\n2. 选择“请假申请”，填写日期和事由；\n3. 点击“完成”，等待主管审批。',
  ],
  [/打卡|考勤/, '打开“应用”里的“考勤”，在公司范围内点击打卡即可。不在范围内时，请写明原因并拍照，由主管审核。'],
  [/报销/, '报销需要在“审批申请”里提交报销单，并附上发票照片。财务审核后会通知您。'],
  [/密码/, '在“我的 › 设置 › 账号与安全”里可以修改密码。'],
  [/你好|您好/, '您好！有什么可以帮您的？'],
]

const answerTo = (question: string) =>
  known.find(([about]) => about.test(question))?.[1] ??
  `这是开发服务器的示例回答，没有连接真正的智能服务。您的问题是：\n“${question}”`

interface Question {
  input: { messages: { role: string; content: string }[] }
}

web.post('/assistant/api/v1/services/aigc/text-generation/generation', async (context) => {
  const { input } = await context.req.json<Question>()
  const letters = [...answerTo(input.messages.at(-1)?.content ?? '')]
  // Each event repeats the answer from its beginning, as far as it has come.
  const lengths = [Math.ceil(letters.length / 3), letters.length]
  const events = lengths.map((length, index) => {
    const output = {
      finish_reason: length === letters.length ? 'stop' : 'null',
      text: letters.slice(0, length).join(''),
    }
    return `id:${index + 1}\nevent:result\n:HTTP_STATUS/200\ndata:${JSON.stringify({ output })}\n\n`
  })
  context.header('Content-Type', 'text/event-stream;charset=UTF-8')
  return context.body(events.join(''))
})
