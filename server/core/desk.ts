import { Refused } from './calls.ts'
import { companies, people } from './company.ts'
import { drawDesk } from './deskPage.ts'
import { web } from './http.ts'

/** Values of a field with the words that the page shows for them. */
type Choices = Record<string, string>
export interface DeskField {
  label: string
  /** As a function where they change while the server runs. */
  choices?: Choices | (() => Choices)
  /** The choices only help: anything may be typed. */
  open?: boolean
}

/** Something that a person at the company's desk would do on the production server's own pages. */
interface DeskAction {
  title: string
  /** Fields of the form by name, or only their labels. A `phone` and a `comid` offer those that exist. */
  fields: Record<string, string | DeskField>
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

const known: Record<string, () => Choices> = {
  // A company of thousands would fill the page with names.
  phone: () =>
    Object.fromEntries(
      people
        .where()
        .slice(0, 100)
        .map(({ phone, name }) => [phone, name]),
    ),
  comid: () => Object.fromEntries(companies.where().map(({ id, name }) => [id, name])),
}

function describe(name: string, field: string | DeskField): DeskField {
  if (typeof field !== 'string') return field
  return known[name] ? { label: field, choices: known[name], open: true } : { label: field }
}

web.get('/desk', (context) => {
  const forms = [...actions].map(([name, { title, fields }]) => ({
    name,
    title,
    fields: Object.entries(fields).map(([field, value]) => ({ name: field, ...describe(field, value) })),
  }))
  return context.html(
    drawDesk(
      forms,
      [...lists].map(([title, lines]) => ({ title, lines: lines() })),
    ),
  )
})

/** Whether a page of another site posts: browsers say so, tests name no page at all. */
function isForeign(headers: Headers): boolean {
  const site = headers.get('sec-fetch-site')
  if (site) return site !== 'same-origin'
  const origin = headers.get('origin')
  return origin !== null && origin.replace(/^https?:\/\//, '') !== headers.get('host')
}

web.post('/desk/:name', async (context) => {
  if (isForeign(context.req.raw.headers)) return context.json({ ret: -1, msg: 'only the desk may do this' }, 403)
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
