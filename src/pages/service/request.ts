import { sendRequest } from '@/platform/http'
import {
  type EndpointName,
  getOfficialUrl,
  getUnlistedUrl,
  getUrl,
  type OfficialEndpointName,
  type UnlistedName,
} from './endpoints'

/** Why a request did not do what was asked; its message is what the user reads. */
export class Refusal extends Error {
  constructor(
    message: string,
    /** 0 where no answer came. */
    readonly status = 0,
    readonly answer?: unknown,
  ) {
    super(message)
    this.name = 'Refusal'
  }

  /** No answer came at all: no network, no server, or none in time. */
  get offline(): boolean {
    return this.status === 0
  }
}

/** The form of most answers. `ret` 0 is success; 1, 2 and 3 are outcomes that single operations define. */
export interface Envelope<Result = Record<string, unknown>> {
  ret: number
  msg: string
  result: Result
}

export type Parameters = Record<string, string | number | boolean | null | undefined | readonly (string | number)[]>

export interface RequestOptions {
  /** GET sends the parameters in the query, FORM and JSON in the body of a POST. */
  method?: 'GET' | 'FORM' | 'JSON'
  /** What the user reads when no answer came. */
  offline?: string
  /** What the user reads for an HTTP status outside 2xx; by status where it matters. */
  failed?: string | Record<number, string>
  /** What the user reads for a refusal that brings no text. */
  refused?: string
  /** Tells success where an operation names a value of its own for it. */
  accept?: (body: never) => boolean
}

const networkError = '网络错误'

/** The `accept` of operations whose only success is `ret` 0. */
export const onlyZero = (body: { ret?: unknown }): boolean => String(body.ret) === '0'

/** Asks the admin server and returns the whole answer. Throws a `Refusal` for everything that is no success. */
export async function request<Body>(
  name: EndpointName | UnlistedName,
  parameters: Parameters = {},
  options: RequestOptions = {},
): Promise<Body> {
  return (await send(getUrl(name) ?? getUnlistedUrl(name), parameters, options)) as Body
}

/** Asks the admin server and returns what the operation answers in `result`. */
export async function ask<Result = Record<string, unknown>>(
  name: EndpointName | UnlistedName,
  parameters: Parameters = {},
  options: RequestOptions = {},
): Promise<Result> {
  return (await request<Envelope<Result> | null>(name, parameters, options))?.result as Result
}

/** Asks the official-account server, which takes JSON and answers `code` 200 with `data`. */
export async function askOfficial<Data = Record<string, unknown>>(
  name: OfficialEndpointName,
  parameters: Parameters = {},
  options: RequestOptions = {},
): Promise<Data> {
  const method = name === 'getUserToken' ? 'GET' : 'JSON'
  const accept = (body: { code?: unknown }) => Number(body.code) === 200
  const body = await send(getOfficialUrl(name), parameters, { method, accept, ...options })
  return (body as { data: Data }).data
}

async function send(url: string | undefined, parameters: Parameters, options: RequestOptions): Promise<unknown> {
  // Without an address the request would reach the app's own pages, which may well answer.
  if (!url?.includes('://')) throw new Refusal(options.offline ?? networkError)
  const sent = Object.entries(parameters).filter(([, value]) => value !== undefined && value !== null)
  const form = new URLSearchParams(sent.map(([name, value]) => [name, String(value)]))

  const answer = await (
    options.method === 'JSON'
      ? sendRequest(url, {
          method: 'POST',
          headers: { 'Content-Type': 'application/json' },
          body: JSON.stringify(Object.fromEntries(sent)),
        })
      : options.method === 'FORM'
        ? sendRequest(url, { method: 'POST', body: form })
        : sendRequest(sent.length ? `${url}?${form}` : url)
  ).catch(() => {
    throw new Refusal(options.offline ?? networkError)
  })
  judge(answer.status, answer.body, options)
  return answer.body
}

/** The one rule for what counts as refused. */
export function judge(status: number, body: unknown, options: RequestOptions = {}): void {
  if (status < 200 || status > 299) {
    const text = typeof options.failed === 'string' ? options.failed : options.failed?.[status]
    throw new Refusal(text ?? networkError, status, body)
  }
  // Some operations answer nothing; any other text is a page that a server on the way has sent instead.
  if (body === '' && !options.accept) return
  const { ret, msg, message } = Object(body) as { ret?: unknown; msg?: unknown; message?: unknown }
  const refused = String(ret) === '-1' || typeof body !== 'object' || options.accept?.(body as never) === false
  if (refused) throw new Refusal(String(msg || message || options.refused || networkError), status, body)
  if (typeof ret === 'string') (body as Envelope).ret = Number(ret)
}
