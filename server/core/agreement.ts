import { HttpStatus } from './calls.ts'
import { namesAt } from './catalogue.ts'
import { parameters } from './parameters.ts'

function faultOf(name: string, method: string, sent: readonly string[]): string | undefined {
  const [methods, ...declared] = parameters[name]?.split(' ') ?? []
  if (!methods) return undefined
  const known = declared.map((one) => one.replace('?', ''))
  const faults = [
    ...(methods.split('/').includes(method) ? [] : [`by ${method}`]),
    ...declared.filter((one) => !one.endsWith('?') && !sent.includes(one)).map((one) => `without ${one}`),
    ...sent.filter((one) => !known.includes(one)).map((one) => `with ${one}`),
  ]
  return faults.length ? `${name} ${faults.join(', ')}` : undefined
}

/** Refuses a request that a company's server doesn't expect so. Where a path has two names, one of them must fit. */
export function demandAgreement(path: string, method: string, sent: readonly string[]): void {
  const names = namesAt(path)
  const faults = names.map((name) => faultOf(name, method, sent))
  if (!faults.length || faults.includes(undefined)) return
  console.error(`No company's server expects this request: ${faults.join('; ')}`)
  throw new HttpStatus(400)
}
