import { Refused } from './calls.ts'
import { web } from './http.ts'

/** Something that a person at the company's desk would do on the production server's own pages. */
interface DeskAction {
  title: string
  /** Fields of the form by name, with the label that the page shows. */
  fields: Record<string, string>
  run: (values: Record<string, string>) => unknown
}

const actions = new Map<string, DeskAction>()
const lists = new Map<string, () => string[]>()

/** Offers an action on the page /desk; tests post to /desk/NAME. */
export function deskAction(name: string, action: DeskAction): void {
  actions.set(name, action)
}

/** Shows lines of text on the page /desk, such as the SMS codes that were "sent". */
export function deskList(title: string, lines: () => string[]): void {
  lists.set(title, lines)
}

const escape = (text: string) => text.replace(/[&<>"]/g, (sign) => `&#${sign.charCodeAt(0)};`)

web.get('/desk', (context) => {
  const forms = [...actions].map(([name, { title, fields }]) => {
    const inputs = Object.entries(fields).map(
      ([field, label]) => `<label>${escape(label)} <input name="${field}"></label>`,
    )
    return `<form method="post" action="/desk/${name}"><h2>${escape(title)}</h2>${inputs.join('')}<button>执行</button></form>`
  })
  const texts = [...lists].map(([title, lines]) => {
    return `<section><h2>${escape(title)}</h2><ul>${lines()
      .map((line) => `<li>${escape(line)}</li>`)
      .join('')}</ul></section>`
  })
  return context.html(`<!doctype html><meta charset="utf-8"><title>公司前台（开发）</title>
    <style>body{font:15px/1.6 sans-serif;max-width:720px;margin:32px auto;padding:0 16px;color:#1d2129}
    form,section{border:1px solid #dde1e7;border-radius:10px;padding:12px 16px;margin:12px 0}h2{font-size:16px;margin:0 0 8px}
    label{display:inline-block;margin:0 12px 8px 0}input{font:inherit;padding:4px 8px}</style>
    <h1>公司前台</h1>${forms.join('')}${texts.join('')}`)
})

web.post('/desk/:name', async (context) => {
  const action = actions.get(context.req.param('name'))
  if (!action) return context.json({ ret: -1, msg: 'unknown action' }, 404)
  const values = Object.fromEntries((await context.req.formData()).entries()) as Record<string, string>
  try {
    return context.json({ ret: 0, result: (await action.run(values)) ?? null })
  } catch (error) {
    if (error instanceof Refused) return context.json(error.answer)
    throw error
  }
})
