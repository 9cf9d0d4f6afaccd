/*
 * Runs the web app on a real port and talks to it with `fetch`, because compression, status codes,
 * cookies, broken connections and partial answers show only over HTTP. Two endpoints defined here
 * stand in for an area's, and many tests ask the first, `salaryList`. The tests share the server,
 * the count of handled calls and the list of ordered faults, which is emptied after each test.
 */
import type { AddressInfo } from 'node:net'
import { serve } from '@hono/node-server'
import { afterEach, expect, it, vi } from 'vitest'
import { endpoint, officialEndpoint, ok, people, refuse } from './index.ts'
import { order, rememberBrowser, takeAllBack } from './faults.ts'
import { web } from './http.ts'
import { push, pushClientOf } from './push.ts'
import '../areas/bucket.ts'
import '../areas/faults.ts'

/**
 * Port 0 lets the system choose a free port, which the next line reads back.
 */
const server = serve({ fetch: web.fetch, port: 0 })
const origin = `http://127.0.0.1:${(server.address() as AddressInfo).port}`
// A fault that was not used up would otherwise hit the next test's request.
afterEach(takeAllBack)

/**
 * Tells a request that was lost on its way from one that was handled but got no answer.
 */
let handled = 0
endpoint('salaryList', (call) => {
  handled++
  // Sets the cookie by which a fault for one user recognises that user's uploads.
  rememberBrowser(call.number('userId'))
  // The 2000 characters make the answer long enough to be worth compressing.
  return ok({ supplierClassList: [{ messageId: 1, titleName: '工资'.repeat(1000) }] })
})
officialEndpoint('getMessageContent', (call) => (call.text('id') === '1' ? { name: '公告' } : refuse('没有这篇文章')))

const salaries = `${origin}/admin/system/appSalary/salaryList`
const desk = async (action: string, values: Record<string, string>, headers = {}) => {
  const body = new URLSearchParams(values)
  return (await fetch(`${origin}/desk/${action}`, { method: 'POST', body, headers })).json()
}

it('compresses answers while a push connection lives', async () => {
  pushClientOf(people.find({ name: '林小雨' })!.id, 'phone')
  const connection = await fetch(`${origin}/push/phone`)
  const reader = connection.body!.pipeThrough(new TextDecoderStream()).getReader()
  // Waiting for the first piece makes sure that the stream is open before anything is pushed.
  expect((await reader.read()).value).toContain('alive')
  expect((await fetch(salaries)).headers.get('content-encoding')).toBe('gzip')
  push(people.find({ name: '林小雨' })!.id, { title: '工资条', content: '已发放' })
  expect((await reader.read()).value).toContain('工资条')
  await reader.cancel()
})

it('answers the official-account server in its own form', async () => {
  const ask = async (id: number) => {
    const init = { method: 'POST', headers: { 'Content-Type': 'application/json' }, body: JSON.stringify({ id }) }
    return (await fetch(`${origin}/officialaccount/customizeMenuService/getMessageContent`, init)).json()
  }
  expect(await ask(1)).toEqual({ code: 200, msg: '', data: { name: '公告' } })
  expect(await ask(2)).toEqual({ code: 500, msg: '没有这篇文章' })
})

it('takes from the app only what a company would be asked for, and from journeys anything', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  const ask = async (query: string, init: RequestInit = {}) => {
    // The header marks a request as coming from a page in a browser. Without it, as in the last
    // line of this test, even a request with no parameters is answered.
    const headers = { ...init.headers, 'Sec-Fetch-Site': 'same-origin' }
    return (await fetch(`${salaries}${query}`, { ...init, headers })).status
  }
  expect(await ask('?userId=3&comid=100001')).toBe(200)
  // A missing parameter, an extra one and none at all are each turned down; below, the right ones
  // sent by POST are too.
  for (const query of ['?userId=3', '?userId=3&comid=100001&page=0', '']) expect(await ask(query), query).toBe(400)
  expect(await ask('', { method: 'POST', body: new URLSearchParams({ userId: '3', comid: '100001' }) })).toBe(400)
  expect((await fetch(salaries)).status).toBe(200)
})

it('takes orders at the desk from its own page and from tests alone', async () => {
  const values = { request: 'salaryList', fate: 'refuse', text: '今天不行' }
  // Browsers send the text `null` as origin for pages that have none to name; it must not pass for
  // a missing header, which is allowed.
  const strangers = [{ 'Sec-Fetch-Site': 'cross-site' }, { Origin: 'http://other.example' }, { Origin: 'null' }]
  for (const headers of strangers) expect(await desk('fault', values, headers)).toMatchObject({ ret: -1 })
  // Shows that the refused orders left no fault behind.
  expect(await (await fetch(salaries)).json()).toMatchObject({ ret: 0 })
  for (const headers of [{}, { Origin: origin }, { 'Sec-Fetch-Site': 'same-origin' }]) {
    expect(await desk('fault', values, headers)).toMatchObject({ ret: 0 })
  }
  expect(await (await fetch(salaries)).json()).toMatchObject({ ret: -1, msg: '今天不行' })
  await desk('mend', { request: 'salaryList' })
  expect(await (await fetch(salaries)).json()).toMatchObject({ ret: 0 })
})

it('lets requests fail as ordered', async () => {
  // With `left` at 1 each order meets one request. The spreads below give each order its own copy,
  // because the count is taken down on the ordered object itself.
  const fault = { request: 'salaryList', text: '', seconds: 0, userId: 0, left: 1 }
  const before = handled

  order({ ...fault, fate: 'page' })
  const page = await fetch(salaries)
  expect([page.status, (await page.text()).startsWith('<!doctype html>')]).toEqual([200, true])
  order({ ...fault, fate: 'lost' })
  // The headers arrive before the connection ends, so `fetch` itself may succeed; reading the body
  // is what fails.
  await expect(fetch(salaries).then((answer) => answer.text())).rejects.toThrow()
  expect(handled).toBe(before)
  order({ ...fault, fate: 'unheard' })
  await expect(fetch(salaries).then((answer) => answer.text())).rejects.toThrow()
  // `unheard` runs the endpoint before hanging up, whereas `page` and `lost` never reach it.
  expect(handled).toBe(before + 1)

  order({ ...fault, fate: 'late', seconds: 0.2 })
  const asked = performance.now()
  expect((await fetch(salaries)).status).toBe(200)
  // Ten milliseconds less than ordered leave room for an inexact timer.
  expect(performance.now() - asked).toBeGreaterThan(190)
})

it('lets one user alone fail, uploads and pictures too, and only as often as ordered', async () => {
  const cookie = async (userId: number) => (await fetch(`${salaries}?userId=${userId}`)).headers.get('set-cookie')!
  const [lin, zhou] = [await cookie(3), await cookie(2)]
  order({ request: 'POST /bucket/', fate: 'refuse', text: '', seconds: 0, userId: 3, left: 2 })
  const upload = async (owner: string) => {
    const init = { method: 'POST', headers: { Cookie: owner }, body: new FormData() }
    return (await fetch(`${origin}/bucket/`, init)).text()
  }
  const answers = []
  // The fault is for user 3 and happens twice: the first upload is another user's and passes, the
  // next two take `left` from 2 to 1 to 0 and get the refusal's JSON, and the last passes again.
  for (const owner of [zhou, lin, lin, lin]) answers.push((await upload(owner)).startsWith('{'))
  expect(answers).toEqual([false, true, true, false])
})

it('gives a stored file once, then says that it still stands, and gives parts of it', async () => {
  const policy = btoa(JSON.stringify({ expiration: new Date(Date.now() + 60_000), conditions: [] }))
  const signed = await fetch(`${origin}/bucket-signer`, { method: 'POST', body: JSON.stringify({ policy }) })
  const form = new FormData()
  // The signer's fields go into the form next to the policy they were made for; the key is also
  // the file's path below `/bucket/`.
  for (const [name, value] of Object.entries({ ...(await signed.json()), policy, key: 'All/课.mp4' }))
    form.set(name, value as string)
  form.set('file', new File(['0123456789'], '课.mp4', { type: 'video/mp4' }))
  expect((await fetch(`${origin}/bucket/`, { method: 'POST', body: form })).status).toBe(200)

  const get = (headers: Record<string, string> = {}) => fetch(`${origin}/bucket/All/课.mp4`, { headers })
  // The inner request fetches the tag, the outer one sends it back and is told that nothing
  // changed.
  expect((await get({ 'If-None-Match': (await get()).headers.get('etag')! })).status).toBe(304)
  // Both ends of a range count, so 2-4 gives three of the ten bytes; an open end runs to the last
  // byte, number 9.
  for (const [range, text, span] of [
    ['bytes=2-4', '234', 'bytes 2-4/10'],
    ['bytes=7-', '789', 'bytes 7-9/10'],
  ] as const) {
    const part = await get({ Range: range })
    expect([part.status, await part.text(), part.headers.get('content-range')]).toEqual([206, text, span])
  }
})
