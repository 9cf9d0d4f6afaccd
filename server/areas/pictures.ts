import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { serveStatic } from '@hono/node-server/serve-static'
import { web } from '../core/http.ts'

const icons = join(import.meta.dirname, '../../node_modules/lucide-static/icons')
const colours = ['#4f86e8', '#2fa8a0', '#f0923c', '#8a6fe0', '#e26a76', '#45ad6c', '#3b9fd8', '#c77fd0']

/** Icons of the menu: a white sign on a coloured ground, or the bare sign for rows. */
web.get('/menu/:form{(tile|row)}/:name{[a-z0-9-]+\\.svg}', (context) => {
  const { form, name } = context.req.param()
  let sign: string
  try {
    sign = readFileSync(join(icons, name), 'utf8')
  } catch {
    return context.notFound()
  }
  const paths = sign.slice(sign.indexOf('>', sign.indexOf('<svg')) + 1, sign.lastIndexOf('</svg>'))
  const colour =
    colours[[...name].reduce((sum, letter) => (sum * 31 + letter.charCodeAt(0)) % 9973, 7) % colours.length]!
  const tile = form === 'tile'
  const ground = tile ? `<rect width="48" height="48" rx="13" fill="${colour}"/>` : ''
  const place = tile ? 'translate(11.4 11.4) scale(1.05)' : 'translate(4 4) scale(1.667)'
  context.header('Content-Type', 'image/svg+xml')
  context.header('Cache-Control', 'max-age=86400')
  return context.body(
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 48 48">${ground}<g transform="${place}" fill="none" stroke="${tile ? '#fff' : colour}" stroke-width="1.9" stroke-linecap="round" stroke-linejoin="round">${paths}</g></svg>`,
  )
})

// Pictures that records name by a path below the admin server's address.
web.use('/admin/static/*', serveStatic({ root: 'server', rewriteRequestPath: (path) => path.slice('/admin'.length) }))
