/*
 * Runs answerIn over raw event-stream bodies and checks which text comes out, or undefined when
 * the last data line yields none.
 */
import { expect, test } from 'vitest'
import { answerIn } from './assistant'

/**
 * JSON.stringify escapes line breaks inside the text, so an answer of two lines still fills one
 * data line.
 */
const event = (text: unknown) => `id:1\nevent:result\n:HTTP_STATUS/200\ndata:${JSON.stringify({ output: { text } })}`

test.each([
  ['the last event counts', `${event('您')}\n\n${event('您好')}\n\n`, '您好'],
  ['"data:" in the answer', event('格式是 data:{"a":1}\ndata: 两行'), '格式是 data:{"a":1}\ndata: 两行'],
  ['Windows line ends and a blank', event('好').replace('data:', 'data: ').replaceAll('\n', '\r\n'), '好'],
  ['a last event cut short', `${event('您')}\n\ndata:{"output":{"te`, undefined],
  ['no text', event(undefined), undefined],
  ['another server’s page', '<!doctype html><p>data:</p>', undefined],
  ['an error in JSON', { code: 'InvalidApiKey' }, undefined],
])('%s', (_, events, answer) => {
  expect(answerIn(events)).toBe(answer)
})
