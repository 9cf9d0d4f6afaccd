import { settings } from '@/app/settings'
import { sendRequest } from '@/platform/http'
import { Refusal } from '@/pages/service/request'

/** The text of an answer that came as server-sent events, of which the last one holds it whole. */
export function answerIn(events: unknown): string | undefined {
  const last = String(events)
    .split(/\r\n|\r|\n/)
    .findLast((line) => line.startsWith('data:'))
  try {
    const text: unknown = JSON.parse(last?.slice('data:'.length) ?? '').output.text
    return typeof text === 'string' ? text : undefined
  } catch {
    return undefined
  }
}

/** Asks one question by itself: what was said before doesn't go along. */
export async function askAssistant(question: string): Promise<string> {
  const { assistantUrl, assistantKey } = settings
  const { status, body } = await sendRequest(`${assistantUrl}/api/v1/services/aigc/text-generation/generation`, {
    method: 'POST',
    headers: {
      ...(assistantKey && { Authorization: `Bearer ${assistantKey}` }),
      'Content-Type': 'application/json',
      'X-DashScope-SSE': 'enable',
    },
    body: JSON.stringify({
      model: 'qwen-1.8b-chat',
      input: {
        messages: [
          { role: 'system', content: 'You are a helpful assistant.' },
          { role: 'user', content: question },
        ],
      },
      parameters: {},
    }),
  }).catch(() => {
    throw new Refusal('网络错误，发送失败', 0)
  })
  if (status !== 200) console.warn(`请求失败，状态码：${status}`)
  const answer = status === 200 ? answerIn(body) : undefined
  if (!answer) throw new Refusal('暂时无法回答，请稍后再试', status)
  return answer
}
