import { adminPaths, officialPaths } from '../../app/endpointPaths.ts'
import { type Settings, settings } from '../../app/settings.ts'

/** Operations with an address of their own, outside the admin server. */
type OwnAddress = 'shangchenglogin' | 'getRongToken' | 'yaoqing'

export type EndpointName = keyof typeof adminPaths | OwnAddress
/** Operations that pages ask for though the catalogue lacks them. */
export type UnlistedName = keyof Settings['unlistedPaths']
export type OfficialEndpointName = keyof typeof officialPaths | 'getRongToken'

const ownAddresses: readonly string[] = ['shangchenglogin', 'getRongToken', 'yaoqing'] satisfies OwnAddress[]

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
