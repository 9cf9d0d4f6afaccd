/*
 * Turns the desk's actions and lists into one HTML page that carries its own style and script.
 * `drawDesk` lays out the forms and lists, and `drawField` picks the kind of input. In the
 * browser, the script posts a form, shows the answer in its `output`, then fetches the page again
 * and exchanges the parts marked `live` by their ids. Such an id therefore has to be unique on the
 * page and the same at each drawing.
 */
import { html, raw } from 'hono/html'
import type { DeskField } from './desk.ts'

interface Form {
  name: string
  title: string
  fields: (DeskField & { name: string })[]
}

const style = `
  body { font: 15px/1.5 system-ui, sans-serif; max-width: 1080px; margin: 24px auto; padding: 0 16px; color: #1d2129; background: #f5f6f8 }
  h1 { font-size: 22px } h2 { font-size: 16px; margin: 0 0 8px }
  main { columns: 320px; column-gap: 16px }
  form, section { background: #fff; border-radius: 12px; padding: 16px; margin: 0 0 16px; break-inside: avoid; overflow-wrap: anywhere }
  label { display: block; margin-bottom: 8px; color: #5c6470; font-size: 13px }
  input, select, button { font: inherit; box-sizing: border-box; min-height: 36px; border: 1px solid #c9cdd4; border-radius: 8px; padding: 4px 10px }
  input, select { display: block; width: 100%; margin-top: 2px; color: #1d2129; background: #fff; font-size: 15px }
  button { border: 0; background: #2468d8; color: #fff; padding: 4px 20px }
  output { margin-left: 8px } output.refused { color: #c4302b }
  ul { margin: 0; padding-left: 20px } li { margin: 4px 0 }`

// Sends a form without leaving the page, so that what was typed can be sent again; what others see is read afresh.
const script = `
  addEventListener('submit', async (event) => {
    event.preventDefault()
    const form = event.target
    const answer = await fetch(form.action, { method: 'POST', body: new URLSearchParams(new FormData(form)) })
    const { ret, msg, result } = await answer.json().catch(() => ({ ret: -1, msg: '出错了，请看服务器的输出' }))
    const output = form.querySelector('output')
    output.className = ret ? 'refused' : ''
    output.value = ret ? msg : (result ?? '已完成')
    const page = new DOMParser().parseFromString(await (await fetch('desk')).text(), 'text/html')
    for (const part of document.querySelectorAll('.live')) part.replaceWith(page.getElementById(part.id))
  })`

/**
 * No choices give a plain input, `open` ones an input with suggestions, and others a `select` that
 * takes nothing else.
 */
function drawField(form: string, { name, label, choices, open }: Form['fields'][number]) {
  if (!choices) return html`<label>${label}<input name="${name}" /></label>`
  // The form's name keeps the ids apart where two forms have a field of the same name, such as
  // `phone`.
  const id = `${form}-${name}`
  // Choices from a function are worked out at each drawing and marked `live`, so the script renews
  // them after a form was sent; fixed ones stay as first drawn.
  const [mark, known] = typeof choices === 'function' ? ['live', choices()] : ['', choices]
  const options = Object.entries(known).map(([value, text]) => html`<option value="${value}">${text}</option>`)
  // The mark sits on the `datalist`, not on the input, so a renewal changes the suggestions and
  // keeps what was typed.
  const input = open
    ? html`<input name="${name}" list="${id}" /><datalist id="${id}" class="${mark}">${options}</datalist>`
    : html`<select name="${name}" id="${id}" class="${mark}">
        ${options}
      </select>`
  return html`<label>${label}${input}</label>`
}

/** The page of the company's desk: a form for each action, and what there is to read. */
export function drawDesk(forms: Form[], lists: { title: string; lines: string[] }[]) {
  // `html` escapes the texts put into it, so names and lines show as they are. Style and script go
  // through `raw`, because escaped quotes would break them; only constants belong there.
  return html`<!doctype html>
    <meta charset="utf-8" />
    <meta name="viewport" content="width=device-width" />
    <title>公司前台（开发）</title>
    <style>
      ${raw(style)}
    </style>
    <h1>公司前台</h1>
    <main>
      ${forms.map(
        ({ name, title, fields }) =>
          html`<form action="desk/${name}">
            <h2>${title}</h2>
            ${fields.map((field) => drawField(name, field))}<button>执行</button><output></output>
          </form>`,
      )}
      ${lists.map(
        ({ title, lines }) =>
          html`<section id="${title}" class="live">
            <h2>${title}</h2>
            ${
              lines.length
                ? html`<ul>
                    ${lines.map((line) => html`<li>${line}</li>`)}
                  </ul>`
                : '暂无'
            }
          </section>`,
      )}
    </main>
    <script>
      ${raw(script)}
    </script>`
}
