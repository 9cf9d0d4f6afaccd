import { fileURLToPath } from 'node:url'
import { normalizePath, type Rolldown } from 'vite'

const source = (path: string) => normalizePath(fileURLToPath(new URL(`../src/${path}`, import.meta.url)))
const start = [
  'main.ts',
  'pages/login/login.vue',
  'pages/news/home.vue',
  'pages/application/home.vue',
  'pages/personal/user_info.vue',
]
let plan: Map<string, string> | undefined

/**
 * Names the built file that a module goes into. A phone opens few files faster than many, and none but an area's own
 * may grow with its pages: `start` holds what the first screens need, `shared` what several areas need, and each area's
 * file its pages with what they alone need. What a page asks for by `import()`, such as a map, stays apart.
 */
export function fileOf(id: string, build: Rolldown.ChunkingContext): string | null {
  plan ??= planFiles(build)
  return plan.get(id) ?? null
}

function planFiles(build: Rolldown.ChunkingContext): Map<string, string> {
  const files = new Map<string, string>()
  const put = (id: string, file: string) => {
    const known = files.get(id)
    if (known === file || known === 'start' || known === 'shared') return
    files.set(id, known ? 'shared' : file)
    for (const needed of build.getModuleInfo(id)?.importedIds ?? []) put(needed, file)
  }
  for (const path of start) put(source(path), 'start')
  // These stand apart, because what older phones lack comes before all else.
  files.delete(source('main.ts'))
  files.set(source('platform/older.ts'), 'older')
  for (const page of build.getModuleInfo(source('app/pageTable.ts'))?.dynamicallyImportedIds ?? []) {
    const [, area = 'pages'] = /\/pages\/((?:application\/)?[^/]+)\//.exec(page) ?? []
    put(page, area.replace('/', '-'))
  }
  return files
}
