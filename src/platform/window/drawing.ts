import { type ComponentPublicInstance, onBeforeUpdate, onErrorCaptured, onMounted, onUpdated } from 'vue'

/**
 * Catches what goes wrong while a component draws its content, such as a record that lacks a field. What a tap does
 * wrong later is no fault of the drawing, and goes on its way; so does what the handler doesn't take by `true`.
 */
export function onDrawingFault(handler: (error: unknown, part: ComponentPublicInstance | null) => boolean): void {
  let drawing = true
  onBeforeUpdate(() => void (drawing = true))
  onMounted(() => void (drawing = false))
  onUpdated(() => void (drawing = false))
  onErrorCaptured((error, part) => !(drawing && handler(error, part)))
}
