import { web } from '../core/http.ts'
import { signal, userOfClient } from '../core/push.ts'

/** The call service's stand-in: it rings at the other one's phone, connects both and ends the call for both. */
interface CallRecord {
  call: string
  caller: string
  callee: string
  mediaType: 0 | 1
  /** The browser windows that talk. */
  windows: string[]
}
const calls = new Map<string, CallRecord>()
const patience = 60_000

function tell(call: CallRecord, state: 'ringing' | 'connected' | 'ended', readers = [call.caller, call.callee]): void {
  for (const reader of readers) signal(Number(reader), 'call', { ...call, state })
}

function end(call: string): void {
  const found = calls.get(call)
  if (calls.delete(call)) tell(found!, 'ended')
}

const isBusy = (userId: string) => [...calls.values()].some((call) => [call.caller, call.callee].includes(userId))

// Also sent by a window that closes, which can name no type of content.
web.post('/push/call/:operation', async (context) => {
  const { clientid, window, ...sent } = JSON.parse(await context.req.text())
  const operation = context.req.param('operation')
  if (operation === 'start') {
    const call: CallRecord = { ...sent, caller: String(userOfClient(clientid) ?? ''), windows: [window] }
    // What a broken phone has left open ends with its next call.
    for (const { call: old, caller, callee } of calls.values()) if ([caller, callee].includes(call.caller)) end(old)
    if (isBusy(call.callee)) tell(call, 'ended', [call.caller])
    else {
      calls.set(call.call, call)
      tell(call, 'ringing', [call.callee])
      setTimeout(() => calls.get(call.call)?.windows.length === 1 && end(call.call), patience).unref()
    }
  } else if (operation === 'accept') {
    const call = calls.get(sent.call)
    if (call?.windows.length === 1) tell(Object.assign(call, { windows: [...call.windows, window] }), 'connected')
  } else end(sent.call)
  return context.json({})
})

/** The ring tone lies in the bucket of every installation: two notes and a pause. */
const rate = 8000
const samples = Buffer.alloc(rate * 3, 128)
for (let at = 0; at < rate * 1.6; at++) {
  const time = at / rate
  const [note, since] = time < 0.8 ? [784, time] : [659, time - 0.8]
  samples[at] = 128 + Math.round(50 * Math.sin(2 * Math.PI * note * time) * Math.exp(-3 * since))
}
const head = Buffer.alloc(44)
head.write('RIFF')
head.writeUInt32LE(36 + samples.length, 4)
head.write('WAVEfmt ', 8)
head.writeUInt32LE(16, 16)
head.writeUInt16LE(1, 20)
head.writeUInt16LE(1, 22)
head.writeUInt32LE(rate, 24)
head.writeUInt32LE(rate, 28)
head.writeUInt16LE(1, 32)
head.writeUInt16LE(8, 34)
head.write('data', 36)
head.writeUInt32LE(samples.length, 40)

web.get('/bucket/Wenvora使用音乐/ldls.mp3', (context) => {
  context.header('Content-Type', 'audio/wav')
  return context.body(Buffer.concat([head, samples]))
})
