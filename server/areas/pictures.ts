import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { serveStatic } from '@hono/node-server/serve-static'
import type { Context } from 'hono'
import { sendDrawing } from '../core/drawings.ts'
import { web } from '../core/http.ts'
import { icons } from '../core/menu.ts'

const colours = ['#4f86e8', '#2fa8a0', '#f0923c', '#8a6fe0', '#e26a76', '#45ad6c', '#3b9fd8', '#c77fd0']

/** A white sign on a coloured ground (a tile), or the bare sign (for rows); undefined when there is no such sign. */
function drawIcon(name: string, tile: boolean, ink?: string): string | undefined {
  let sign: string
  try {
    sign = readFileSync(join(icons, `${name}.svg`), 'utf8')
  } catch {
    return undefined
  }
  const paths = sign.slice(sign.indexOf('>', sign.indexOf('<svg')) + 1, sign.lastIndexOf('</svg>'))
  const hash = [...name].reduce((sum, letter) => (sum * 31 + letter.charCodeAt(0)) % 9973, 7)
  const colour = ink ?? colours[hash % colours.length]!
  const ground = tile ? `<rect width="48" height="48" rx="13" fill="${colour}"/>` : ''
  const place = tile ? 'translate(11.4 11.4) scale(1.05)' : 'translate(4 4) scale(1.667)'
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 48 48">${ground}<g transform="${place}" fill="none" stroke="${tile ? '#fff' : colour}" stroke-width="1.9" stroke-linecap="round" stroke-linejoin="round">${paths}</g></svg>`
}

const sendIcon = (context: Context, name: string, tile: boolean) => {
  const icon = drawIcon(name, tile)
  if (!icon) return context.notFound()
  return sendDrawing(context, icon, 144)
}

/** Icons of the menu. */
web.get('/menu/:form{(tile|row)}/:name{[a-z0-9-]+\\.png}', (context) => {
  const { form, name } = context.req.param()
  return sendIcon(context, name.slice(0, -'.png'.length), form === 'tile')
})

/** Pictures of the address book's fixed entries, under the names that the app knows. */
const portraits: Record<string, string> = {
  'wxL.jpg': 'user-check',
  'qfr.png': 'user-plus',
  'txl1.png': 'building-2',
  'qitapengyou.png': 'contact',
  'QL1.png': 'messages-square',
  'lxr.png': 'rss',
}
web.get('/admin/user/portrait/:name', (context) =>
  sendIcon(context, portraits[context.req.param('name')] ?? 'user', true),
)

const grounds = [
  ['#2f6fd0', '#6db3f2'],
  ['#1f8a80', '#7fd0b8'],
  ['#c9622f', '#f4b46a'],
  ['#6a4fb8', '#b79cf0'],
  ['#b8465a', '#f09a9f'],
]

/** A wide picture for what has no photograph, such as a course or an article: its sign on one of several grounds. */
export function sendCover(context: Context, icon: string, number: number, title = '') {
  const [from, to] = grounds[number % grounds.length]!
  const sign = Buffer.from(drawIcon(icon, false, '#fff')!).toString('base64')
  const words = title && `<text x="40" y="196" font-size="46" font-weight="700" fill="#fff">${title}</text>`
  context.header('Content-Type', 'image/svg+xml')
  context.header('Cache-Control', 'max-age=86400')
  return context.body(
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 640 360" font-family="sans-serif"><defs><linearGradient id="ground" x2="1" y2="1"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient></defs><rect width="640" height="360" fill="url(#ground)"/><g fill="#fff"><circle cx="560" cy="60" r="150" fill-opacity=".1"/><circle cx="60" cy="340" r="120" fill-opacity=".1"/></g><image href="data:image/svg+xml;base64,${sign}" x="${title ? 440 : 230}" y="90" width="180" height="180"/>${words}</svg>`,
  )
}

/** A name as somebody writes it in a hurry, for the signatures of seed records. */
web.get('/admin/signature/:name', (context) => {
  const name = context.req.param('name').replace(/[<>&]/g, '')
  context.header('Content-Type', 'image/svg+xml')
  return context.body(
    `<svg xmlns="http://www.w3.org/2000/svg" width="320" height="160"><rect width="320" height="160" fill="#fff"/><text x="160" y="104" font-family="KaiTi,STKaiti,cursive" font-size="68" font-style="italic" text-anchor="middle" transform="rotate(-4 160 80)">${name}</text></svg>`,
  )
})
/** Path of that picture. */
export const signaturePath = (name: string) => `/signature/${encodeURIComponent(name)}`

// Pictures that records name by a path below the admin server's address.
web.use('/admin/static/*', serveStatic({ root: 'server', rewriteRequestPath: (path) => path.slice('/admin'.length) }))
