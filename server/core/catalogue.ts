import { adminPaths, officialPaths } from '../../src/app/endpointPaths.ts'
import { settings } from '../../src/app/settings.ts'
import { getOfficialUrl, getUnlistedUrl, getUrl, ownAddresses } from '../../src/pages/service/endpoints.ts'

/** Where the app asks for its operations. This server plays all the hosts, so the path alone tells them apart. */

function pathOf(name: string, address: string | undefined): string {
  if (!address) throw new Error(`the endpoint ${name} has no path in src/app/endpointPaths.ts`)
  return new URL(address).pathname
}
export const adminPath = (name: string) => pathOf(name, getUrl(name) ?? getUnlistedUrl(name))
export const officialPath = (name: string) => pathOf(name, getOfficialUrl(name))

const names = new Map<string, string[]>()
const add = (name: string, path: string) => names.set(path, [...(names.get(path) ?? []), name])
for (const name of [...Object.keys(adminPaths), ...ownAddresses, ...Object.keys(settings.unlistedPaths)])
  add(name, adminPath(name))
for (const name of Object.keys(officialPaths)) add(name, officialPath(name))

/** Names of the operations that lie at a path: some have two, most paths none. */
export const namesAt = (path: string): readonly string[] => names.get(path) ?? []
export const allNames = [...new Set([...names.values()].flat())].toSorted()
