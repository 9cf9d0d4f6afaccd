import { parkedForm } from '@/pages/service/parkedForm'
import type { PickedPersonEntry } from '@/pages/service/people'

/** A form as the areas park it: its pages share this description of the key and the record. */
export interface DemoFormState {
  content: string
  task_userList: PickedPersonEntry[]
  seeUserIdL: PickedPersonEntry[]
  /** Which of the two lists the picker fills. */
  apply: 1 | 2
}
export const demoForm = parkedForm<DemoFormState>('demoback_data')
