import { keepInWindow } from '@/platform/store'
import { parkedForm } from '@/pages/service/parkedForm'
import type { ApplicationFormState } from '../types'

/** An application's form while one of its pickers is open. */
export const applicationForm = parkedForm<ApplicationFormState>('applyback_data')

/** The people being chosen for a copy, each `fullname` and `id`. */
export const copyKey = keepInWindow('downuserList')
