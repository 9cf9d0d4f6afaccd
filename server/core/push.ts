import { streamSSE } from 'hono/streaming'
import { afterwards } from './database.ts'
import { web } from './http.ts'
import { records } from './records.ts'

export interface PushMessage {
  title: string
  content: string
  payload?: { id: string; avatar?: string }
}

type Listener = (event: string, data: object) => void
const listeners = new Map<string, Set<Listener>>()
const clients = records<{ client: string }>('pushClients')

/** Remembers on which client a user signed in last; pushes to the user go there, and to nobody before them. */
export function pushClientOf(userId: number, client: string): void {
  if (!client || clients.get(userId)?.client === client) return
  clients.removeWhere({ client })
  clients.add({ id: userId, client })
}

/** Who signed in last on a client. */
export const userOfClient = (client: string): number | undefined => clients.find({ client })?.id

/** Sends a push message to a user's phone; lost when no phone listens, as on the road. */
export const push = (userId: number, message: PushMessage): void => afterwards(() => signal(userId, 'message', message))

/** Sends something else over the same connection, such as a chat's message. */
export function signal(userId: number, event: string, data: object): void {
  for (const listener of listeners.get(clients.get(userId)?.client ?? '') ?? []) listener(event, data)
}

web.get('/push/:client', (context) =>
  streamSSE(context, async (stream) => {
    const client = context.req.param('client')
    const own = listeners.get(client) ?? new Set<Listener>()
    listeners.set(client, own)
    const listener: Listener = (event, data) => void stream.writeSSE({ event, data: JSON.stringify(data) })
    own.add(listener)
    stream.onAbort(() => void own.delete(listener))
    while (!stream.aborted) {
      await stream.writeSSE({ event: 'alive', data: '' })
      await stream.sleep(15_000)
    }
  }),
)
