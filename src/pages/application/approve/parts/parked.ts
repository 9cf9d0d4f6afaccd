import { chosenRecords } from '@/pages/service/chosenRecords'
import { parkedForm } from '@/pages/service/parkedForm'
import type { ApplicationFormState } from '../types'

/** An application's form while one of its pickers is open. */
export const applicationForm = parkedForm<ApplicationFormState>('applyback_data')

/** The people being chosen for a copy. */
export const chosenCopies = chosenRecords('downuserList')
