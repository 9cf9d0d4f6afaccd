import type {
  Body,
  DeclaredName,
  EndpointName,
  OfficialEndpoints,
  Sent,
  UnlistedName,
} from '../../src/pages/service/endpoints.ts'
import { adminPath, officialPath } from './catalogue.ts'

/** One request to a named endpoint, with its parameters from the query and the form or JSON body together. */
export class Call<Name extends string = string> {
  constructor(
    readonly values: Record<string, unknown>,
    readonly files: Record<string, File> = {},
    /** The address the app reached the server at, such as "http://127.0.0.1:8080": for links in answers. */
    readonly origin = '',
  ) {}

  /** The parameter as text; a missing one is the empty text. */
  text(name: Name): string {
    const value = this.values[name]
    if (value === undefined || value === null) return ''
    return typeof value === 'object' ? JSON.stringify(value) : String(value)
  }

  /** The parameter as number; what is no number counts as `fallback`. */
  number(name: Name, fallback = 0): number {
    const text = this.text(name).trim()
    const value = Number(text)
    return text === '' || !Number.isFinite(value) ? fallback : value
  }

  has(name: Name): boolean {
    return this.text(name) !== ''
  }

  /** Those of the named parameters that the request carries: a change leaves the rest of its record as it is. */
  sent<Field extends Name>(...names: Field[]): Partial<Record<Field, string>> {
    const carried = names.filter((name) => this.values[name] !== undefined)
    return Object.fromEntries(carried.map((name) => [name, this.text(name)])) as Partial<Record<Field, string>>
  }

  /** Seed records name their files by path, as they can't know the server's address: puts it before each of them. */
  withAddresses(text: string): string {
    return text.replace(/(?<=^|[",])\/admin\/static\//g, `${this.origin}$&`)
  }

  /** A list that travels as texts joined by `separator`; blanks are dropped. */
  list(name: Name, separator = ','): string[] {
    return this.text(name)
      .split(separator)
      .map((part) => part.trim())
      .filter(Boolean)
  }
}

export type Handler = (call: Call) => unknown

const handlers = new Map<string, Handler>()

function register(path: string, handler: Handler): void {
  if (handlers.has(path)) throw new Error(`two handlers answer ${path}`)
  handlers.set(path, handler)
}

export function handlerAt(path: string): Handler | undefined {
  return handlers.get(path)
}

type Awaitable<Value> = Value | Promise<Value>
/** The usual answer, or one that stands for an outcome of its own and brings nothing. */
type Reply<Name extends DeclaredName> = Body<Name> | { ret: number; msg: string; result?: undefined } | Response

/**
 * Registers what answers an endpoint; a declared one reads the parameters and answers the fields that the app declares.
 * Handlers may be asynchronous; what they return is sent as JSON, a text or a Response as it is.
 */
export function endpoint<Name extends DeclaredName>(
  name: Name,
  handler: (call: Call<keyof Sent<Name> & string>) => Awaitable<Reply<Name>>,
): void
export function endpoint(name: Exclude<EndpointName | UnlistedName, DeclaredName>, handler: Handler): void
export function endpoint(name: string, handler: (call: never) => unknown): void {
  register(adminPath(name), handler as Handler)
}

/** The same for the official-account server: what the handler returns is its answer's `data`. */
export function officialEndpoint<Name extends keyof OfficialEndpoints>(
  name: Name,
  handler: (
    call: Call<(OfficialEndpoints[Name] extends { sent: infer Values } ? keyof Values : never) & string>,
  ) => Awaitable<OfficialEndpoints[Name] extends { data: infer Data } ? Data : never>,
): void {
  register(officialPath(name), async (call) => {
    try {
      return { code: 200, msg: '', data: (await handler(call as never)) ?? {} }
    } catch (error) {
      if (error instanceof Refused) return { code: 500, msg: error.message }
      throw error
    }
  })
}

/** Asks an endpoint directly, without HTTP: for tests and for areas that build on one another. */
// oxlint-disable-next-line typescript/no-explicit-any
export async function ask(name: EndpointName | UnlistedName, values: Record<string, unknown> = {}): Promise<any> {
  const handler = handlers.get(adminPath(name))
  if (!handler) throw new Error(`nothing answers ${name}`)
  try {
    return await handler(new Call(values))
  } catch (error) {
    if (error instanceof Refused) return error.answer
    throw error
  }
}

/** The usual answer of success. */
export function ok(): { ret: number; msg: string; result: object }
export function ok<Value>(result: Value): { ret: number; msg: string; result: Value }
export function ok(result: unknown = {}) {
  return { ret: 0, msg: '', result }
}

/** Thrown by a handler to refuse: the app shows the text. */
export class Refused extends Error {
  readonly answer: { ret: number; msg: string }
  constructor(message: string, ret = -1) {
    super(message)
    this.answer = { ret, msg: message }
  }
}

/** Ends the handler with a refusal whose text the app shows. */
export function refuse(message: string): never {
  throw new Refused(message)
}

/** Refuses because there is no such record, or no more: whoever only reads it gets an answer without it instead. */
export class Gone extends Refused {}

export function gone(message: string): never {
  throw new Gone(message)
}

/** Thrown by a handler that must answer with an HTTP status of its own. */
export class HttpStatus extends Error {
  constructor(
    readonly status: 400 | 403 | 404 | 409 | 500,
    message = '',
  ) {
    super(message)
  }
}

/** One page of a list, with the page count as the app reads it. The first page is 0. */
export function pageOf<T>(all: T[], page: number, size = 10): { rows: T[]; pages: number; total: number } {
  const from = Math.max(0, page) * size
  return { rows: all.slice(from, from + size), pages: Math.ceil(all.length / size), total: all.length }
}
