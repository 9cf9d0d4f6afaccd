import { Resvg } from '@resvg/resvg-js'
import type { Context } from 'hono'

/** Answers a drawing as a picture of dots, which is what people store at a company; a phone also shows it sooner. */
export function sendDrawing(context: Context, drawing: string, width: number): Response {
  const picture = new Resvg(drawing, { fitTo: { mode: 'width', value: width }, font: { loadSystemFonts: false } })
  context.header('Content-Type', 'image/png')
  context.header('Cache-Control', 'max-age=86400')
  return context.body(new Uint8Array(picture.render().asPng()))
}
