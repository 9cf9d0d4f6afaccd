import type { System } from '../standInPhone'
import type { Plugin } from '.'
import { PluginError } from './answers'

interface Entry {
  key: string
  value: string
  type: 'string' | 'base64File'
  contentType?: string
  fileName?: string
}

/** Requests with a body; those without go through the web view's own server. */
export const CapacitorHttp: Plugin = {
  request: async (
    options: { url: string; method: string; headers: Record<string, string>; data: unknown; dataType: string },
    phone,
  ) => {
    const headers = { ...options.headers }
    phone.takeMark(options.url, headers)
    let body: string | Buffer<ArrayBuffer> =
      typeof options.data === 'string' ? options.data : JSON.stringify(options.data)
    if (options.dataType === 'file') body = Buffer.from(body, 'base64')
    if (options.dataType === 'formData') {
      const boundary = 'between-the-fields'
      for (const name of Object.keys(headers)) if (name.toLowerCase() === 'content-type') delete headers[name]
      headers['Content-Type'] = `multipart/form-data; boundary=${boundary}`
      body = multipart(options.data as Entry[], boundary, phone.system === 'android')
    }
    const response = await phone.request(options.url, { method: options.method, headers, body }).catch((error) => {
      throw new PluginError(String(error), 'ConnectException')
    })
    const text = await response.text()
    const json = response.headers.get('content-type')?.includes('application/json')
    return {
      status: response.status,
      headers: Object.fromEntries(response.headers),
      url: options.url,
      data: json ? parse(text, phone.system) : text,
    }
  },
}

/** What is called JSON and is none arrives on Android as it is, and on an iPhone as the complaint of its parser. */
function parse(text: string, system: System): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return system === 'android' ? text : 'The data couldn’t be read because it isn’t in the correct format.'
  }
}

/** Android writes one byte for each letter of a name, so that Chinese ones come to harm. */
function multipart(entries: Entry[], boundary: string, android: boolean): Buffer<ArrayBuffer> {
  const named = (text: string) => Buffer.from(text, android ? 'latin1' : 'utf8')
  const parts = entries.flatMap(({ key, value, type, contentType, fileName }) =>
    type === 'string'
      ? [named(`--${boundary}\r\nContent-Disposition: form-data; name="${key}"\r\n\r\n`), Buffer.from(`${value}\r\n`)]
      : [
          named(`--${boundary}\r\nContent-Disposition: form-data; name="${key}"; filename="${fileName}"\r\n`),
          named(`Content-Type: ${contentType}\r\nContent-Transfer-Encoding: binary\r\n\r\n`),
          Buffer.from(value, 'base64'),
          Buffer.from('\r\n'),
        ],
  )
  return Buffer.concat([...parts, Buffer.from(`--${boundary}--\r\n`)])
}
