import { HttpStatus } from './calls.ts'
import { namesAt } from './catalogue.ts'
import { parameters } from './parameters.ts'

/** What stands where the app took no value for one: the word for it, or this server's address without a file's path. */
const noValue = /(^|[,|="])(undefined|null|NaN|\[object Object]|https?:\/\/[^/,"]+\/admin\/?)($|[,|&"])/

const textOf = (value: unknown) => (typeof value === 'string' ? value : JSON.stringify(value))

function faultOf(name: string, method: string, values: Record<string, unknown>): string | undefined {
  const [methods, ...declared] = parameters[name]?.split(' ') ?? []
  if (!methods) return undefined
  const sent = Object.keys(values)
  const known = declared.map((one) => one.replace('?', ''))
  const faults = [
    ...(methods.split('/').includes(method) ? [] : [`by ${method}`]),
    ...declared.filter((one) => !one.endsWith('?') && !sent.includes(one)).map((one) => `without ${one}`),
    ...sent.filter((one) => !known.includes(one)).map((one) => `with ${one}`),
    ...sent.filter((one) => noValue.test(textOf(values[one]))).map((one) => `with no value as ${one}`),
  ]
  return faults.length ? `${name} ${faults.join(', ')}` : undefined
}

/** Refuses a request that a company's server doesn't expect so. Where a path has two names, one of them must fit. */
export function demandAgreement(path: string, method: string, values: Record<string, unknown>): void {
  const names = namesAt(path)
  const faults = names.map((name) => faultOf(name, method, values))
  if (!faults.length || faults.includes(undefined)) return
  console.error(`No company's server expects this request: ${faults.join('; ')}`)
  throw new HttpStatus(400)
}
