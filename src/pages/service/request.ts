import { isOffline, sendRequest } from '@/platform/http'
import {
  type Body,
  type DeclaredName,
  getOfficialUrl,
  getUnlistedUrl,
  getUrl,
  type OfficialEndpoints,
  type Result,
  type Sent,
} from './endpoints'

/** Why a request did not do what was asked; its message is what the user reads. */
export class Refusal extends Error {
  constructor(
    message: string,
    /** 0 where no answer came; none where the app itself refuses, which sends nothing. */
    readonly status?: number,
    readonly answer?: unknown,
  ) {
    super(message)
    this.name = 'Refusal'
  }

  /** No answer came at all: no network, no server, or none in time. */
  get offline(): boolean {
    return this.status === 0
  }

  /** The server itself has said no; a gateway's fault, an empty answer or another's web page doesn't count. */
  get answered(): boolean {
    const { status = 0, answer } = this
    return status >= 200 && status < 300 && (answer instanceof Object || isError(answer))
  }

  /** Nobody knows whether it was done: no answer came, or one that isn't the server's own. */
  get unsure(): boolean {
    return this.status !== undefined && !this.answered && !tooLong.includes(this.status)
  }
}

/** Nothing was sent: there was no network, or no server to ask. */
class Unsent extends Refusal {
  override get unsure(): boolean {
    return false
  }
}

/** What was asked for isn't there, or not for this user: what a page has shown of it goes too. */
export class Gone extends Refusal {
  constructor(message: string) {
    super(message, 200, {})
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
  /** What the user reads for an outcome that is no success, and for a refusal that brings no text. */
  refused?: string
  /** The server's own text tells of such outcomes too, not only of its refusals. */
  explains?: true
  /** Tells success where an operation names a value of its own for it. */
  accept?: (body: never) => boolean
  /** What the user reads where the answer comes without the record, as it was deleted. */
  missing?: string
  /** Fields where an empty text says something else than null: there it stays. */
  emptyTells?: readonly string[]
}

/** What a server answers where it hasn't even read the request. */
const tooLong = [413, 414, 431]

const networkError = '网络错误'
/** Texts of any length travel in the address, of which some servers take little: trying again wouldn't help. */
const shorten = '内容过长，请精简后再试'
/**
 * From about this length on some servers answer 400 instead. Others say nothing: nginx closes a connection of HTTP/2,
 * with all that travels on it.
 */
const longAddress = 7000
const perhapsTooLong = '网络错误，若内容较长请精简后再试'
const failure = '操作失败'

/** The `accept` of operations whose only success is `ret` 0. */
export const onlyZero = (body: { ret?: unknown }): boolean => String(body.ret) === '0'

/** What a server on the way has sent instead of the answer, such as a hotel's sign-in. */
const isWebPage = (body: unknown): boolean => typeof body === 'string' && /^\s*</.test(body)

/** The one word that some operations answer for a refusal. */
const isError = (body: unknown): boolean => body === 'ERROR'

/** Parameters may be left out where an operation needs none. */
type Arguments<Values, Options = RequestOptions> =
  Partial<Values> extends Values ? [parameters?: Values, options?: Options] : [parameters: Values, options?: Options]

type Plain = string | number | boolean | null | undefined
/** A record within the parameters travels only as JSON: elsewhere it would arrive as "[object Object]". */
type PlainArguments<Values> = Values[keyof Values] extends Plain | readonly Plain[]
  ? Arguments<Values>
  : [parameters: Values, options: RequestOptions & { method: 'JSON' }]

/** The same behind the checked signatures. */
type Untyped = [parameters?: Parameters, options?: RequestOptions]

/** Asks the admin server and returns the whole answer. Throws a `Refusal` for everything that is no success. */
export function request<Name extends DeclaredName>(
  name: Name,
  ...rest: PlainArguments<Sent<Name>>
): Promise<Body<Name>> {
  return send('result', getUrl(name) ?? getUnlistedUrl(name), ...(rest as Untyped))
}

/** Asks the admin server and returns what the operation answers in `result`. */
export async function ask<Name extends DeclaredName>(
  name: Name,
  ...rest: PlainArguments<Sent<Name>>
): Promise<Result<Name>> {
  return ((await request(name, ...rest)) as Envelope<Result<Name>>).result
}

/** Where the official-account server's word decides: likes and votes are done only with `code` 200. */
export const saysDone = ({ code }: { code?: unknown }): boolean => Number(code) === 200

/** Its other operations may leave `code` out. */
const notRefused = ({ code }: { code?: unknown }): boolean => Number(code ?? 200) === 200

/** Asks the official-account server, which takes JSON and answers in `data`. */
export async function askOfficial<Name extends keyof OfficialEndpoints>(
  name: Name,
  ...rest: Arguments<OfficialEndpoints[Name] extends { sent: infer Values } ? Values : never>
): Promise<OfficialEndpoints[Name] extends { data: infer Data } ? Data : never> {
  const [parameters, options] = rest as Untyped
  const method = name === 'getUserToken' ? 'GET' : 'JSON'
  const sent = { method, accept: notRefused, explains: true, ...options } as const
  return (await send<{ data: never }>('data', getOfficialUrl(name), parameters, sent)).data
}

async function send<Answer>(
  content: 'result' | 'data',
  url: string | undefined,
  parameters: Parameters = {},
  options: RequestOptions = {},
): Promise<Answer> {
  // Without an address the request would reach the app's own pages, which may well answer.
  if (!url?.includes('://')) throw new Unsent(options.offline ?? networkError, 0)
  // Without a value a parameter travels as the empty text, also where its record lacks the field: servers refuse a
  // request that lacks a parameter. Who means to leave one out doesn't name it.
  const sent = Object.entries(parameters).map(([name, value]) => [name, value ?? ''] as const)
  const form = new URLSearchParams(sent.map(([name, value]) => [name, String(value)]))
  const { method = 'GET' } = options
  const address = method === 'GET' && sent.length ? `${url}?${form}` : url
  const isLong = address.length > longAddress

  const offline = isOffline()
  const { status, body: raw } = await (
    method === 'JSON'
      ? sendRequest(url, {
          method: 'POST',
          headers: { 'Content-Type': 'application/json' },
          body: JSON.stringify(Object.fromEntries(sent)),
        })
      : method === 'FORM'
        ? sendRequest(url, { method: 'POST', body: form })
        : sendRequest(address)
  ).catch(() => {
    if (isLong && !isOffline()) throw new Refusal(perhapsTooLong, 0)
    throw new (offline && isOffline() ? Unsent : Refusal)(options.offline ?? networkError, 0)
  })
  const told = tidied(raw, options.emptyTells)
  judge(isLong && status === 400 ? 414 : status, told, options)
  const body = readable(told)
  if (!Array.isArray(told)) body[content] = readable(body[content])
  if (options.missing && !Object.keys(Object(body[content])).length) throw new Gone(options.missing)
  return body as Answer
}

/** What servers write where there is no value. A field that is missing stays so: with some, that says something else. */
const nothing = new Set(['', 'null', 'undefined'])

/**
 * Each server writes days and missing values in its own way, pages know one: "2026-03-01", and null. What people say in
 * a chat stays as they wrote it.
 */
function tidied(value: unknown, emptyTells: readonly string[] = []): unknown {
  if (typeof value === 'string') {
    if (value.length < 10) return nothing.has(value) ? null : value
    return value.endsWith(' 00:00:00') ? value.replace(/^(\d+-\d+-\d+) 00:00:00$/, '$1') : value
  }
  if (value && typeof value === 'object') {
    const fields = value as Record<string, unknown>
    for (const name in fields) {
      const stays = name === 'text' || (fields[name] === '' && emptyTells.includes(name))
      if (!stays) fields[name] = tidied(fields[name], emptyTells)
    }
  }
  return value
}

/** What says nothing reads as a record without fields. That is an empty list, which serves where one is due, too. */
const readable = (value: unknown) =>
  (value && typeof value === 'object' && Object.keys(value).length ? value : []) as Record<string, unknown>

/** The one rule for what counts as refused. Where nobody reads the answer, it may be anything else, or empty. */
export function judge(status: number, body: unknown, options: RequestOptions = {}): void {
  if (status < 200 || status > 299) {
    const text = typeof options.failed === 'string' ? options.failed : options.failed?.[status]
    const usual = tooLong.includes(status) ? shorten : networkError
    // A plain word of refusal counts under any status.
    throw new Refusal((body === 'ERROR' && options.refused) || (text ?? usual), status, body)
  }
  if (isWebPage(body)) throw new Refusal(networkError, status, body)
  const { ret, msg, message } = Object(body) as { ret?: unknown; msg?: unknown; message?: unknown }
  const refused = String(ret) === '-1' || isError(body)
  if (refused || options.accept?.(Object(body) as never) === false) {
    const told = (refused || options.explains) && (msg || message)
    throw new Refusal(String(told || options.refused || failure), status, body)
  }
  if (typeof ret === 'string') (body as Envelope).ret = Number(ret)
}
