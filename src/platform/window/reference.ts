import type { RouteValues } from './types'

/**
 * Turns a route reference into a path and its values. References come with a leading "/", relative to the
 * directory of the page that names them ("../../application/home", "./login", "login"), or as a full path.
 */
export function readReference(reference: string, from: string): { path: string; values: Record<string, string> } {
  const mark = reference.indexOf('?')
  const path = mark < 0 ? reference : reference.slice(0, mark)
  const query = mark < 0 ? '' : reference.slice(mark + 1)
  return { path: resolvePath(path, from), values: readQuery(query) }
}

function resolvePath(path: string, from: string): string {
  if (path.startsWith('/')) return path.slice(1)
  if (path.startsWith('pages/')) return path
  const parts = from.split('/').slice(0, -1)
  for (const part of path.split('/')) {
    if (part === '..') parts.pop()
    else if (part !== '.') parts.push(part)
  }
  return parts.join('/')
}

/** Reads pairs that were encoded once; a text that isn't encoded stays as it is. */
function readQuery(query: string): Record<string, string> {
  const values: Record<string, string> = {}
  for (const pair of query.split('&')) {
    const mark = pair.indexOf('=')
    if (pair) values[decode(mark < 0 ? pair : pair.slice(0, mark))] = mark < 0 ? '' : decode(pair.slice(mark + 1))
  }
  return values
}

function decode(text: string): string {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}

/** A record or list that travelled as its JSON; undefined where it is missing or damaged. */
export function readRecord<Value extends object>(text: string | undefined): Value | undefined {
  try {
    const value: unknown = JSON.parse(text ?? '')
    return typeof value === 'object' && value ? (value as Value) : undefined
  } catch {
    return undefined
  }
}

/** Half an emoji, as a name that was cut off may end in, can't be encoded: it becomes the sign for a lost one. */
const encode = (text: string) => encodeURIComponent(text.replace(/\p{Surrogate}/gu, '\ufffd'))

export function writeQuery(values: Record<string, string>): string {
  const pairs = Object.entries(values).map(([name, value]) => `${encode(name)}=${encode(value)}`)
  return pairs.length ? `?${pairs.join('&')}` : ''
}

/** Values as the opened page receives them: texts. A missing value stays away, so no page ever reads "undefined". */
export function toTexts(values: RouteValues): Record<string, string> {
  return Object.fromEntries(
    Object.entries(values)
      .filter(([, value]) => value !== undefined && value !== null)
      .map(([name, value]) => [name, typeof value === 'object' ? JSON.stringify(value) : String(value)]),
  )
}
