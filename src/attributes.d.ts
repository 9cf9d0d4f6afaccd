import 'vue'

// Attributes that any element takes, so that the type check finds misspelt props and nothing else.
declare module 'vue' {
  interface ComponentCustomProps {
    id?: string
    role?: string
  }
  interface HTMLAttributes {
    [data: `data-${string}`]: unknown
  }
}
