import type { Id } from '@/pages/service/people'

declare module '@/pages/service/endpoints' {
  interface Endpoints {
    userChecked: { sent: { userId: Id }; result: { count: number | string } }
  }
}
