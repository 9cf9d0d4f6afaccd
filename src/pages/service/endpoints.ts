import { adminPaths, officialPaths } from '../../app/endpointPaths.ts'
import { type Settings, settings } from '../../app/settings.ts'

/** Operations with an address of their own, outside the admin server. */
type OwnAddress = 'shangchenglogin' | 'getRongToken' | 'yaoqing'

export type EndpointName = keyof typeof adminPaths | OwnAddress
/** Operations that pages ask for though the catalogue lacks them. */
export type UnlistedName = keyof Settings['unlistedPaths']
type OfficialEndpointName = keyof typeof officialPaths | 'getRongToken'

/**
 * What each endpoint is sent and what it answers: in `result`, or as its whole `body` where it has no envelope. An area
 * declares its own in its `types.ts`; the app's calls and the development server's handlers are checked against it.
 *
 * A text that the server leaves empty arrives as null, also where it is declared as a `string`: read it by `written`.
 *
 *     declare module '@/pages/service/endpoints' {
 *       interface Endpoints {
 *         attentanceList: { sent: { comId: Id }; result: { attentanceList: AttendancePlan[] | undefined } }
 *       }
 *     }
 */
export interface Endpoints {}
/** The same for the official-account server, which answers in `data`. */
export interface OfficialEndpoints {}

export type DeclaredName = keyof Endpoints
type Nothing<Names extends never> = Names
/** Where this doesn't compile, the named endpoints are declared but have no path in `app/endpointPaths.ts`. */
export type WithoutPath = Nothing<
  Exclude<DeclaredName, EndpointName | UnlistedName> | Exclude<keyof OfficialEndpoints, OfficialEndpointName>
>

export type Sent<Name extends DeclaredName> = Endpoints[Name] extends { sent: infer Values } ? Values : never
export type Result<Name extends DeclaredName> = Endpoints[Name] extends { result: infer Value } ? Value : never
/** The whole answer. */
export type Body<Name extends DeclaredName> = Endpoints[Name] extends { body: infer Value }
  ? Value
  : { ret: number; msg: string; result: Result<Name> }

export const ownAddresses: readonly string[] = ['shangchenglogin', 'getRongToken', 'yaoqing'] satisfies OwnAddress[]

function lookUp(paths: Record<string, string>, base: string, name: string): string | undefined {
  if (name === '') return 'url is undifount'
  return Object.hasOwn(paths, name) ? base + paths[name] : undefined
}

/** Full address of an admin-server operation by its endpoint name; nothing when the catalogue lacks the name. */
export function getUrl(name: string): string | undefined {
  if (ownAddresses.includes(name)) return settings[name as OwnAddress]
  return lookUp(adminPaths, settings.officialIp, name)
}

/** Full address of an operation that the catalogue lacks, where the installation names its path. */
export function getUnlistedUrl(name: string): string | undefined {
  const path = settings.unlistedPaths[name as UnlistedName]
  return path && settings.officialIp + path
}

/** Full address of an operation of the official-account server. */
export function getOfficialUrl(name: string): string | undefined {
  if (name === 'getRongToken') return settings.getRongToken
  return lookUp(officialPaths, settings.officialAccountUrl, name)
}
