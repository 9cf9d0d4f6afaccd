import type { Body, DeclaredName, Sent } from './endpoints'
import { type ListPage, rowsOf } from './pagedList'
import { type Id, sameId } from './people'
import { Gone, type Parameters, request, type RequestOptions } from './request'

/** An endpoint's own names for what a paged list needs; places in its answer are paths such as "result.page.pages". */
export interface PageWords {
  /** The parameter that says which page is asked for. */
  page: string
  rows: string
  /** The number of pages; left out where only a page without rows tells the end. */
  pages?: string
  /** The number of rows on all pages. */
  total?: string
  /** The number of the first page: 0, or 1 for some. */
  first?: number
  /** Says that the page whose number equals the count may hold rows too. */
  lastIsCount?: boolean
  /** How the parameters travel, where the endpoint wants them in a body. */
  method?: RequestOptions['method']
}

/** What stands at a place such as "result.page.records". */
type At<Value, Path> = Path extends `${infer Name}.${infer Rest}`
  ? At<NonNullable<Value>[Name & keyof NonNullable<Value>], Rest>
  : NonNullable<Value>[Path & keyof NonNullable<Value>]
type RowAt<Answer, Path> = NonNullable<At<Answer, Path>> extends readonly (infer Row extends object)[] ? Row : never

type Found<Value> = [Value] extends [never] ? never : unknown
/** A word that the endpoint's declaration lacks doesn't compile: it would have to be of type `never`. */
interface Known<Name extends DeclaredName, Words> {
  page: keyof Sent<Name>
  rows: Words extends { rows: infer Path } ? Found<At<Body<Name>, Path>> : never
  pages?: Words extends { pages: infer Path } ? Found<At<Body<Name>, Path>> : never
  total?: Words extends { total: infer Path } ? Found<At<Body<Name>, Path>> : never
}

type Fetch<Row, Answer, Values> = (page: number, parameters?: Values) => Promise<ListPage<Row> & { whole: Answer }>

const at = (answer: unknown, path: string | undefined) =>
  path?.split('.').reduce((value, name) => (Object(value) as Record<string, unknown>)[name], answer)

/**
 * Describes a paged endpoint for `usePagedList`. The answer itself stands in `whole`, for what comes beside the rows.
 */
export function pagedEndpoint<Name extends DeclaredName, const Words extends PageWords>(
  endpoint: Name,
  words: Words & Known<Name, Words>,
): Fetch<RowAt<Body<Name>, Words['rows']>, Body<Name>, Omit<Sent<Name>, Words['page']>> {
  const { method } = words
  return pagedAnswers((sent) => request(endpoint as never, sent as never, (method && { method }) as never), words)
}

/** The same over whatever answers. */
export function pagedAnswers<Row extends object, Answer, Values = Parameters>(
  send: (parameters: Parameters) => Promise<unknown>,
  words: PageWords,
): Fetch<Row, Answer, Values> {
  return async (page, parameters) => {
    const whole = await send({ ...parameters, [words.page]: page + (words.first ?? 0) })
    const pages = at(whole, words.pages) as number | string | undefined
    return {
      rows: rowsOf({ rows: at(whole, words.rows) as Row[] }),
      // An answer without its count, as some give for an empty list, ends at a page without rows.
      pages: words.lastIsCount && pages !== undefined ? Number(pages) + 1 : pages,
      total: at(whole, words.total) as number | string | undefined,
      whole: whole as Answer,
    }
  }
}

type PageOf<Row> = (page: number) => Promise<ListPage<Row>>

async function* eachRow<Row>(fetch: PageOf<Row>): AsyncGenerator<Row, void> {
  let last = ''
  for (let page = 0; ; page++) {
    const answer = await fetch(page)
    const rows = rowsOf(answer)
    // Some servers answer the last page again for every later one.
    const text = JSON.stringify(rows)
    if (!rows.length || text === last) return
    yield* rows
    if (page + 1 >= Number(answer.pages ?? Infinity)) return
    last = text
  }
}

/** Looks for a row through the pages of a list. */
export async function findRow<Row>(fetch: PageOf<Row>, wanted: (row: Row) => boolean): Promise<Row | undefined> {
  for await (const row of eachRow(fetch)) if (wanted(row)) return row
  return undefined
}

export async function allRows<Row>(fetch: PageOf<Row>): Promise<Row[]> {
  const all: Row[] = []
  for await (const row of eachRow(fetch)) all.push(row)
  return all
}

/**
 * Refuses a record that doesn't stand in the company's own list: for what is asked or sent without a word of who does so,
 * where its page was opened by a typed address.
 */
export async function demandListed<Row extends { id: Id }>(id: Id, fetch: PageOf<Row>, missing: string): Promise<void> {
  if (!(await findRow(fetch, (row) => sameId(row.id, id)))) throw new Gone(missing)
}
