// Who may know whom: an import may lead only into the rooms that ARCHITECTURE.md allows.
import { dirname, relative, resolve } from 'node:path'

const source = resolve(import.meta.dirname, '../src')

/** The room of a file below src: "app", "platform", "components", "service", or the area of a page. */
function roomOf(path) {
  const [top, area, part] = path.split('/')
  if (top !== 'pages') return path.includes('/') ? top : 'app'
  // The business areas stand one folder deeper; what lies beside them are their entry pages.
  return area === 'application' && path.split('/').length > 3 ? `application/${part}` : area
}

function mayKnow(from, to, target) {
  if (from === to || from === 'app' || from === 'gallery') return true
  if (to === 'app') return /^app\/(settings|configuration|endpointPaths|routes|tabBar)/.test(target)
  if (to === 'platform') return true
  if (from === 'platform') return false
  if (to === 'service') return true
  if (from === 'service') return false
  if (to === 'components') return true
  if (from === 'components') return false
  return /\/(api|types)(\.ts)?$/.test(target) || (from === 'application' && to.startsWith('application/'))
}

const whoKnowsWhom = {
  create(context) {
    const file = relative(source, context.filename)
    if (file.startsWith('..')) return {}
    const check = (node) => {
      const name = node.source?.value
      if (typeof name !== 'string' || !/^(@\/|\.)/.test(name)) return
      const target = name.startsWith('@/') ? name.slice(2) : relative(source, resolve(dirname(context.filename), name))
      // Unit tests may use what stands with the tests.
      if (file.endsWith('.test.ts') && target.startsWith('..')) return
      const [from, to] = [roomOf(file), roomOf(target)]
      if (!mayKnow(from, to, target)) context.report({ node, message: `${from} may not know ${to}` })
    }
    return {
      ImportDeclaration: check,
      ExportNamedDeclaration: check,
      ExportAllDeclaration: check,
      ImportExpression: check,
    }
  },
}

export default { meta: { name: 'rooms' }, rules: { 'who-knows-whom': whoKnowsWhom } }
