import { settings } from '@/app/settings'
import { isNativeApp } from '@/platform/device'
import { download, sendRequest } from '@/platform/http'
import type { PageHandle } from '@/platform/window'
import { Overtaken } from './action'
import { type EndpointName, getUrl } from './endpoints'
import { judge, Refusal } from './request'

/** Folders of the object storage. */
export type BucketFolder = 'All/' | 'applytypeUrl/' | 'chatMessages/' | 'checkAngeContent/' | 'customer/' | 'supplier/'

/** Signs that would break an address, or a list of addresses, have full-width twins. */
const twins: Record<string, string> = {
  ',': '，',
  '#': '＃',
  '?': '？',
  '%': '％',
  '&': '＆',
  '|': '｜',
  '\\': '＼',
}

const fitForAddress = (path: string) => path.replace(/[,#?%&|\\]/g, (sign) => twins[sign]!).replace(/\s/g, '_')

let lastNumber = 0

/** A number that no other upload of this phone has: the time, moved on where two files come at once. */
function freshNumber(): number {
  lastNumber = Math.max(lastNumber + 1, Date.now() + Math.floor(Math.random() * 150))
  return lastNumber
}

/**
 * The name under which a file is stored: a number that is never used twice, then the file's own name. Chat pictures
 * and voices carry the number before their extension, chat documents as a name part of its own.
 */
export function objectName(fileName: string, form: 'file' | 'chatMedia' | 'chatDocument' = 'file'): string {
  const name = fitForAddress(fileName).replaceAll('/', '／')
  const number = freshNumber()
  if (form === 'file') return `${number}${name}`
  if (form === 'chatDocument') return `${number}.${name}`
  const dot = name.lastIndexOf('.')
  return dot > 0 ? `${name.slice(0, dot)}${number}${name.slice(dot)}` : `${name}${number}`
}

/**
 * Stores a file in the object storage: calls `success` with its public address, or `failure` once. `file` is the
 * file itself or its local address.
 */
export function uploadImage(
  file: Blob | string,
  folder: BucketFolder | (string & {}),
  success: (address: string) => void,
  failure: (error: unknown) => void,
  name: string,
): void {
  storeInBucket(file, folder + name).then(success, failure)
}

/** Files cross to a phone's own code as one text, which is held several times there. */
const [atOnce, mostBytes] = isNativeApp ? [2, 50 * 1024 * 1024] : [Infinity, Infinity]

/** The file can't travel; its message is for the user. */
export class TooLarge extends Refusal {}
const tooLarge = '文件太大，服务器无法接收'

let travelling = 0
const waiting = new Set<() => void>()

/** Waits until another file leaves its place, or this one is taken back. */
const room = (signal?: AbortSignal) =>
  new Promise<void>((resolve, reject) => {
    waiting.add(resolve)
    signal?.addEventListener('abort', () => {
      waiting.delete(resolve)
      reject(signal.reason)
    })
  })

/** Sends a file as soon as there is room for it. One on a dead connection leaves its place to others after a minute. */
async function inTurn<Answer>(file: Blob, send: () => Promise<Answer>, signal?: AbortSignal): Promise<Answer> {
  if (file.size > mostBytes) throw new TooLarge('文件超过50MB，无法在手机上发送')
  signal?.throwIfAborted()
  while (travelling >= atOnce) await room(signal)
  travelling++
  const sent = send()
  const minute = new Promise((resolve) => setTimeout(resolve, 60_000))
  void Promise.race([sent.catch(() => undefined), minute]).then(() => {
    travelling--
    const [next] = waiting
    if (!next) return
    waiting.delete(next)
    next()
  })
  return sent
}

/**
 * As it stands in an upload's form: its own name may hold letters that phones mangle on the way, and a server may lay it
 * over another file of the same name, also over one that another phone sends at the same moment.
 */
const plainlyNamed = (file: Blob, name: string) =>
  new File([file], `${crypto.randomUUID()}${/\.[a-z\d]+$/i.exec(name)?.[0] ?? ''}`, { type: file.type })

/**
 * Stores a file under its whole object name and returns its public address. A name that is taken gets a number more. The
 * signal takes the upload back.
 */
export async function storeInBucket(file: Blob | string, path: string, signal?: AbortSignal): Promise<string> {
  const key = fitForAddress(path)
  const content = typeof file === 'string' ? await download(file) : file
  const send = async () => {
    const stored = await sendToBucket(content, key, signal)
    if (stored) return stored
    const other = key.replace(/[^/]*$/, (name) => `${freshNumber()}${name}`)
    return (await sendToBucket(content, other, signal)) ?? Promise.reject(new Error(`${other} is taken`))
  }
  return inTurn(content, send, signal)
}

/** Brings nothing when the name is taken. */
async function sendToBucket(file: Blob, key: string, signal?: AbortSignal): Promise<string | undefined> {
  const policy = btoa(
    JSON.stringify({
      expiration: new Date(Date.now() + 3_600_000).toISOString(),
      conditions: [['content-length-range', 0, 1_073_741_824]],
    }),
  )
  const form = new FormData()
  form.set('key', key)
  form.set('policy', policy)
  for (const [field, value] of Object.entries(await signPolicy(policy, signal))) form.set(field, value)
  form.set('x-oss-forbid-overwrite', 'true')
  form.set('success_action_status', '200')
  form.set('file', plainlyNamed(file, key))
  const timeLimit = settings.timeout
  const answer = await sendRequest(settings.uploadImageUrl, { method: 'POST', body: form, timeLimit, signal })
  if (answer.status === 409) return undefined
  if (answer.status === 413) throw new TooLarge(tooLarge, 413)
  // The storage itself answers nothing; a page with status 200 comes from a network that wants a sign-in first.
  if (answer.status !== 200 || answer.body !== '') throw new Error(`the storage answers ${answer.status}`)
  return settings.uploadImageUrl + key
}

/**
 * Stores the pictures of one choice for a page that shows no field for them: the addresses of all, in their order, or
 * a refusal. The page is covered meanwhile, and its user may give it up.
 */
export async function storeTogether(
  page: Pick<PageHandle<object>, 'showLoading'>,
  files: readonly File[],
  folder: BucketFolder,
  title = '上传图片中……',
): Promise<string[]> {
  const uploads = new AbortController()
  const release = page.showLoading(title, () => uploads.abort(new Overtaken()))
  try {
    return await Promise.all(files.map((file) => storeInBucket(file, folder + objectName(file.name), uploads.signal)))
  } catch (error) {
    uploads.signal.throwIfAborted()
    // The others are of no use.
    uploads.abort()
    throw error instanceof TooLarge ? error : new Refusal('上传失败...')
  } finally {
    release()
  }
}

async function signPolicy(policy: string, signal?: AbortSignal): Promise<Record<string, string>> {
  if (!settings.AccessKeySecret) {
    const headers = { 'Content-Type': 'application/json' }
    const answer = await sendRequest(settings.uploadSigner, {
      method: 'POST',
      headers,
      body: JSON.stringify({ policy }),
      signal,
    })
    const fields = Object(answer.body) as Record<string, string>
    if (answer.status !== 200 || !fields.signature) throw new Error(`the signer answers ${answer.status}`)
    return fields
  }
  const text = new TextEncoder()
  const algorithm = { name: 'HMAC', hash: 'SHA-1' }
  const key = await crypto.subtle.importKey('raw', text.encode(settings.AccessKeySecret), algorithm, false, ['sign'])
  const signature = new Uint8Array(await crypto.subtle.sign('HMAC', key, text.encode(policy)))
  return { OSSAccessKeyId: settings.OSSAccessKeyId, signature: btoa(String.fromCharCode(...signature)) }
}

/** Sends a file to the admin server and returns what the operation answers in `result`. */
export async function sendFile<Result>(
  name: EndpointName,
  file: File,
  fields: Record<string, string | number>,
  signal?: AbortSignal,
): Promise<Result | undefined> {
  const form = new FormData()
  for (const [field, value] of Object.entries(fields)) form.set(field, String(value))
  form.set('fileData', plainlyNamed(file, file.name))
  const send = () => sendRequest(getUrl(name)!, { method: 'POST', body: form, signal })
  const { status, body } = await inTurn(file, send, signal).catch((error: unknown) => {
    throw error instanceof TooLarge ? error : new Refusal('网络错误', 0)
  })
  if (status === 413) throw new TooLarge(tooLarge, 413)
  // The answer is JSON behind a stray backslash.
  const answer = typeof body === 'string' ? readAnswer(body.replace('\\', '')) : body
  judge(status, answer)
  return (answer as { result?: Result }).result
}

/** Stores a picture on the admin server and returns its path there. */
export async function storeOnServer(file: File, signal?: AbortSignal): Promise<string> {
  const result = await sendFile<{ imgUrl?: string }>('approvalUpload', file, { dirName: 'approval' }, signal)
  if (!result?.imgUrl) throw new Refusal('上传失败...', 200)
  return result.imgUrl
}

function readAnswer(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return text
  }
}
