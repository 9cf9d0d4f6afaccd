import { createHash, createHmac, randomBytes, timingSafeEqual } from 'node:crypto'
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { folderFor } from '../core/files.ts'
import { web } from '../core/http.ts'
import { records } from '../core/records.ts'

/** The object storage: takes signed form uploads, never overwrites, and serves what it holds. */
const objects = records<{ key: string; type: string; file: string }>('bucketObjects')
const keys = records<{ accessKeyId: string; secret: string }>('bucketKeys')
const pair = () =>
  keys.get(1) ??
  keys.add({ accessKeyId: `LTAI${randomBytes(10).toString('hex')}`, secret: randomBytes(15).toString('hex') })

const folder = folderFor('bucket')
const sign = (policy: string) => createHmac('sha1', pair().secret).update(policy).digest('base64')

interface Policy {
  expiration: string
  conditions: unknown[][]
}

/** Why the storage refuses an upload, if it does. */
function fault(form: FormData, file: FormDataEntryValue | null): string | undefined {
  const policyText = String(form.get('policy') ?? '')
  const given = Buffer.from(String(form.get('signature') ?? ''))
  const wanted = Buffer.from(sign(policyText))
  if (form.get('OSSAccessKeyId') !== pair().accessKeyId) return 'InvalidAccessKeyId'
  if (given.length !== wanted.length || !timingSafeEqual(given, wanted)) return 'SignatureDoesNotMatch'
  const policy = JSON.parse(Buffer.from(policyText, 'base64').toString()) as Policy
  if (new Date(policy.expiration) < new Date()) return 'AccessDenied'
  if (!(file instanceof File) || !form.get('key')) return 'InvalidArgument'
  return undefined
}

web.post('/bucket/', async (context) => {
  const form = await context.req.formData()
  const file = form.get('file')
  const refused = fault(form, file)
  if (refused) return context.text(refused, 403)
  const key = String(form.get('key'))
  if (objects.find({ key })) return context.text('FileAlreadyExists', 409)
  const name = createHash('sha256').update(key).digest('hex')
  mkdirSync(folder, { recursive: true })
  writeFileSync(join(folder, name), Buffer.from(await (file as File).arrayBuffer()))
  objects.add({ key, type: (file as File).type || 'application/octet-stream', file: name })
  return context.text('', 200)
})

web.get('/bucket/*', (context, next) => {
  const address = new URL(context.req.url).pathname.slice('/bucket/'.length)
  const found = objects.find({ key: decodeURIComponent(address) })
  // What lies in the bucket of every installation comes from the areas.
  if (!found) return next()
  context.header('Content-Type', found.type)
  // Stored files come from anybody: none may run as a page of ours.
  context.header('Content-Security-Policy', 'sandbox')
  context.header('X-Content-Type-Options', 'nosniff')
  const content = readFileSync(join(folder, found.file))
  // Players ask for a part of a video at a time; iPhones play none without.
  const [, from, to] = /^bytes=(\d+)-(\d*)$/.exec(context.req.header('Range') ?? '') ?? []
  if (!from || Number(from) >= content.length) return context.body(content)
  const part = content.subarray(Number(from), to ? Number(to) + 1 : undefined)
  context.header('Content-Range', `bytes ${from}-${Number(from) + part.length - 1}/${content.length}`)
  return context.body(part, 206)
})

/** Signs upload forms, so that no key lies in the app. */
web.post('/bucket-signer', async (context) => {
  const { policy } = await context.req.json<{ policy: string }>()
  return context.json({ OSSAccessKeyId: pair().accessKeyId, signature: sign(policy) })
})
