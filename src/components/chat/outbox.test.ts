// @vitest-environment happy-dom
import { afterEach, expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import { MESSAGE_TYPE } from '@/pages/service/chats'
import type { Chat } from './chat'
import type { ChatMessage } from './messages'

afterEach(() => vi.useRealTimers())

/** The app's code as it begins: of a run before it knows only what lies in the store. */
async function startApp() {
  vi.resetModules()
  const { inPage } = await import('../../../tests/inPage')
  const { Refusal } = await import('@/pages/service/request')
  const { useMessages } = await import('./messages')
  const { useOutbox } = await import('./outbox')
  return { inPage, Refusal, useMessages, useOutbox }
}

/** The same numbers for the same seed. */
function numbers(seed: number) {
  const next = () => {
    seed = (seed + 0x6d2b79f5) | 0
    let value = Math.imul(seed ^ (seed >>> 15), 1 | seed)
    value = (value + Math.imul(value ^ (value >>> 7), 61 | value)) ^ value
    return ((value ^ (value >>> 14)) >>> 0) / 2 ** 32
  }
  return { next, below: (most: number) => Math.floor(next() * most) }
}

let chats = 0

/** A chat, its server and the line between them, on which each request waits for its turn and may get lost. */
async function chatOnABadLine(seed: number) {
  const { next, below } = numbers(seed)
  /** What becomes of each request. Where it isn't set, chance decides. */
  const line: { fate?: number } = {}
  const key = `${++chats}`
  const stored: ChatMessage[] = []
  /** Of these messages the sender's phone knows that they have arrived. */
  const known = new Set<string>()
  /** The lists whose history could be read. Others say so, and show only what was sent meanwhile. */
  const read = new Set<unknown>()
  let waiting: (() => void)[] = []
  let app = await startApp()

  async function request<Answer>(work: () => Answer): Promise<Answer> {
    const wait = () => new Promise<void>((resolve) => waiting.push(resolve))
    await wait()
    const fate = line.fate ?? next()
    if (fate < 0.2) throw new app.Refusal('网络错误', 0)
    if (fate < 0.25) throw new app.Refusal('服务器繁忙', 200, { ret: -1 })
    const answer = work()
    await wait()
    if (fate < 0.5) throw new app.Refusal('网络错误', 0)
    return answer
  }
  function keep(text: string, remote: string, time: number, own = true): ChatMessage {
    const message = { id: `${stored.length}`, time, text, remote, own } as ChatMessage
    stored.push(message)
    return { ...message }
  }
  const store = (...said: [text: string, remote: string, time: number]) => request(() => keep(...said))

  /** Opens the page of the chat. */
  const open = () =>
    app.inPage(() => {
      const list = app.useMessages(async (page) => {
        const answer = await request(() => {
          const end = stored.length - page * 5
          // This server keeps no thousandths.
          const rows = stored.slice(Math.max(0, end - 5), Math.max(0, end))
          return rows.map((message) => ({ ...message, time: Math.floor(message.time / 1000) * 1000 }))
        })
        read.add(list)
        return answer
      })
      const add = (message: ChatMessage) => {
        known.add(message.id)
        list.add(message)
      }
      const chat: Chat = {
        key,
        list,
        ready: true,
        send: {
          text: async (text, time) => add(await store(text, '', time)),
          file: {
            store: (file) => request(() => file.name),
            message: async (address) => add(await store('', address, Date.now())),
          },
          found: ({ id }) => known.add(id),
        },
      }
      void list.refresh()
      return { list, outbox: app.useOutbox(chat) }
    })

  /** Lets one request go on, whichever it is, and waits for what follows. */
  async function goOn(which = below(waiting.length)): Promise<void> {
    waiting.splice(which, 1)[0]?.()
    for (let tick = 0; tick < 12; tick++) await nextTick()
  }
  async function comeToRest(): Promise<void> {
    do await goOn()
    while (waiting.length)
  }
  /** Somebody else writes more than a page, by a clock of their own. */
  function hear(): void {
    for (let count = 0; count < 7; count++) keep('好', '', Date.now() + 60_000, false)
  }
  let page = open()
  return {
    stored,
    known,
    read,
    line,
    next,
    below,
    goOn,
    comeToRest,
    hear,
    get list() {
      return page.result.list
    },
    get outbox() {
      return page.result.outbox
    },
    /** The user leaves the chat, and opens it again. */
    comeBack(): void {
      page.close()
      page = open()
    },
    /** The phone ends the app, which its user has left: nothing is heard of it any more. Then the chat opens again. */
    async restart(): Promise<void> {
      await nextTick()
      document.dispatchEvent(new Event('visibilitychange'))
      waiting = []
      // Of files it keeps nothing, nor whether their messages have arrived.
      for (const { id, remote } of stored) if (remote) known.add(id)
      app = await startApp()
      page = open()
    },
  }
}

const lines = (texts: readonly string[]) => texts.flatMap((text) => text.split('\n')).filter(Boolean)

async function talk(seed: number): Promise<void> {
  vi.useFakeTimers({ toFake: ['Date'], now: 1e12 })
  const chat = await chatOnABadLine(seed)
  const { stored, known, read, line, next, below, goOn, comeToRest, hear } = chat
  const typed: string[] = []
  const chosen: string[][] = []
  const givenUp = new Set<string>()
  const said = (from = 0) => stored.slice(from).flatMap(({ own, text }) => (own ? text : []))
  await goOn()

  async function act(): Promise<void> {
    const { list, outbox } = chat
    const choice = next()
    const item = outbox.files[below(outbox.files.length)]
    if (choice < 0.35) {
      const word = ['好', '收到', '在吗'][below(3)]!
      typed.push(word)
      outbox.text.value = [outbox.text.value, word].filter(Boolean).join('\n')
      outbox.sendText()
    } else if (choice < 0.5) outbox.sendText()
    else if (choice < 0.6) {
      const names = Array.from({ length: 1 + below(4) }, (_, index) => `${chosen.length} ${index}.png`)
      chosen.push(names)
      outbox.add(
        names.map((name) => new File([], name)),
        MESSAGE_TYPE.IMAGE,
        { storing: '', failed: '' },
      )
    } else if (choice < 0.75 && item) outbox.again(item)
    else if (choice < 0.77 && item) {
      givenUp.add(item.file.name)
      outbox.giveUp(item)
    } else if (choice < 0.8) void list.refresh()
    else if (choice < 0.83) hear()
    else if (choice < 0.86) chat.comeBack()
    else if (choice < 0.87) {
      for (const { file } of outbox.files) givenUp.add(file.name)
      // No phone is back within the second by which texts are told apart.
      vi.setSystemTime(Date.now() + 2000)
      await chat.restart()
    }
  }

  for (let step = 0; step < 60; step++) {
    vi.setSystemTime(Date.now() + below(600))
    if (next() < 0.4) await act()
    else await goOn()
    if (step % 20) continue
    await comeToRest()
    const { list, outbox } = chat
    const left = lines([...said(), outbox.text.value])
    const shown = lines([...list.rows.map(({ text, own }) => (own ? text : '')), outbox.text.value])
    const since = read.has(list) ? lines(said(Number(list.rows[0]?.id ?? Infinity))) : []
    for (const word of new Set(typed)) {
      const count = (all: string[]) => all.filter((other) => other === word).length
      expect(count(left), `seed ${seed}: ${word} is stored or back in the field`).toBeGreaterThanOrEqual(count(typed))
      expect(count(shown), `seed ${seed}: ${word} shows`).toBeGreaterThanOrEqual(count(since))
    }
  }

  line.fate = 1
  const { list, outbox } = chat
  for (let round = 0; round < 9; round++) {
    await comeToRest()
    outbox.sendText()
    for (const item of outbox.files.slice()) outbox.again(item)
  }
  expect([outbox.text.value, outbox.texts, outbox.files], `seed ${seed}`).toEqual(['', [], []])
  expect(lines(said()).toSorted(), `seed ${seed}`).toEqual(typed.toSorted())
  const pictures = stored.flatMap(({ remote }) => remote || [])
  expect(new Set(pictures).size, `seed ${seed}: pictures arrive once`).toBe(pictures.length)
  // What was given up while its message was on its way may have arrived, at whatever place.
  const wanted = (name: string) => !givenUp.has(name)
  expect(pictures.filter(wanted).toSorted(), `seed ${seed}`).toEqual(chosen.flat().filter(wanted).toSorted())
  for (const names of chosen) {
    const arrived = pictures.filter((name) => names.includes(name) && wanted(name))
    expect(arrived, `seed ${seed}: pictures keep their order`).toEqual(names.filter(wanted))
  }
  const unknown = stored.filter(({ id, own, remote }) => own && wanted(remote) && !known.has(id))
  expect(unknown, `seed ${seed}: what belongs to a sending follows each message`).toEqual([])
  void list.refresh()
  await comeToRest()
  while (list.state !== 'end') {
    void list.older()
    await comeToRest()
  }
  expect(
    list.rows.map(({ id }) => id),
    `seed ${seed}: both sides see the same`,
  ).toEqual(stored.map(({ id }) => id))
}

// With SEEDS=2000+5000 it tries others, as many as there is time for.
it('on a bad line no message is lost or doubled, and pictures keep their order', async () => {
  const [first = 1000, count = 100] = (process.env.SEEDS ?? '').split('+').filter(Boolean).map(Number)
  for (let seed = first; seed < first + count; seed++) await talk(seed)
})

it('what had arrived before the phone ended the app leaves the field, however much was said since', async () => {
  const chat = await chatOnABadLine(1)
  chat.line.fate = 1
  await chat.comeToRest()
  chat.outbox.text.value = '到了'
  chat.outbox.sendText()
  await chat.goOn()
  chat.outbox.text.value = '在前台'
  chat.hear()
  await chat.restart()
  expect(chat.outbox.text.value).toBe('到了\n在前台')
  await chat.comeToRest()
  expect(chat.outbox.text.value).toBe('在前台')
})

it('what belongs to a sending follows a picture also where its answer gets lost after the history has shown it', async () => {
  const chat = await chatOnABadLine(1)
  chat.line.fate = 1
  await chat.comeToRest()
  chat.outbox.add([new File([], '1.png')], MESSAGE_TYPE.IMAGE, { storing: '', failed: '' })
  await chat.goOn()
  await chat.goOn()
  chat.line.fate = 0.4
  await chat.goOn()
  chat.line.fate = 1
  chat.comeBack()
  // The history overtakes the answer.
  for (let count = 0; count < 3; count++) await chat.goOn(1)
  expect(chat.outbox.files).toEqual([])
  chat.comeBack()
  await chat.goOn(0)
  expect([...chat.known]).toEqual(['0'])
})
