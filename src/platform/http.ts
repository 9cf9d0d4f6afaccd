/** Transfers that take longer count as failed. */
const timeLimit = 60_000

export interface HttpAnswer {
  status: number
  /** The parsed body; text where it is no JSON. */
  body: unknown
}

export interface HttpRequest {
  method?: 'GET' | 'POST'
  headers?: Record<string, string>
  body?: BodyInit
  timeLimit?: number
  /** Takes the request back. */
  signal?: AbortSignal
}

/** Sends a request. Fails when no answer comes: no network, no server, or none within a minute. */
export async function sendRequest(url: string, options: HttpRequest = {}): Promise<HttpAnswer> {
  const { timeLimit: limit = timeLimit, signal: takenBack, ...init } = options
  takenBack?.throwIfAborted()
  const end = new AbortController()
  for (const cause of [AbortSignal.timeout(limit), takenBack])
    cause?.addEventListener('abort', () => end.abort(cause.reason))
  const { signal } = end
  // On a phone, what is sent with a body doesn't heed the signal.
  const expiry = new Promise<never>((_, fail) => signal.addEventListener('abort', () => fail(signal.reason)))
  const response = await Promise.race([fetch(url, { ...init, signal }), expiry])
  const text = await response.text()
  return { status: response.status, body: parse(text) }
}

/** Fetches a file as it is. A web page in its place comes from a network that wants a sign-in first. */
export async function download(url: string): Promise<Blob> {
  const response = await fetch(url, { signal: AbortSignal.timeout(timeLimit) })
  const page = response.headers.get('Content-Type')?.startsWith('text/html')
  if (!response.ok || page) throw new Error(`the server answers ${page ? 'a web page' : response.status}`)
  return response.blob()
}

function parse(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return text
  }
}
