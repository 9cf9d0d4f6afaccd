import { reactive, watch } from 'vue'
import { onShow } from '@/platform/window'
import { parkedForm } from '@/pages/service/parkedForm'
import type { ModelFieldDraft, TemplateEditFormState, TemplateFormState } from './types'

/** The new template: it stays here from its name to its save. */
export const newTemplate = parkedForm<TemplateFormState>('back_data', { apart: { steps: 'buzhouList' } })

/** A saved template while a page changes a part of it: the pages that serve both tell by this which one they serve. */
export const editedTemplate = parkedForm<TemplateEditFormState>('introduceback_data')

/** A model's field whose type is being chosen, or the icon that was chosen for the model. */
export const fieldDraft = parkedForm<ModelFieldDraft>('filedvalue', 'plain')

/** A field that is no field of the model yet. */
export const untouchedField: ModelFieldDraft = {
  index: 0,
  fieldname: '',
  fieldtype: '',
  fieldtypeid: '',
  fieldtypchoose: [],
}

/** The step that a picker hands to a page of steps in its address; a number tells which one it changes. */
export function handedStep(values: Readonly<Partial<Record<string, string>>>) {
  const { approvalUserId, shenpiname = '', contentinput = '' } = values
  if (!approvalUserId) return undefined
  return {
    process: values.chosepopup === '1' ? Number(values.process) : undefined,
    typed: { ...(contentinput && { name: contentinput }), approver: { id: approvalUserId, name: shenpiname } },
  }
}

export const emptyTemplate = (): TemplateFormState => ({
  processname: '',
  approvalId: '',
  processtype: '',
  modelname: '',
  content: '',
  lableid: '',
  lablename: '',
  seeUserIdL: '',
  chaosongname: '',
  steps: [],
})

/** The new template on a page that writes it: each change is kept at once, so that going back and forth loses nothing. */
export function useNewTemplate(): TemplateFormState {
  const form = reactive(newTemplate.read() ?? emptyTemplate())
  onShow(() => void Object.assign(form, newTemplate.read()))
  watch(form, () => newTemplate.merge(form), { flush: 'sync' })
  return form
}
