import 'vue'

// What any element takes, so that the type check finds misspelt props and events and nothing else.
declare module 'vue' {
  interface ComponentCustomProps {
    id?: string
    role?: string
    onContextmenu?: (event: MouseEvent) => void
    onTouchend?: (event: TouchEvent) => void
  }
  interface HTMLAttributes {
    [data: `data-${string}`]: unknown
  }
}
