import { usePage } from '@/platform/window'
import { usePictures } from '@/pages/service/attachments'
import { type RecordStore, useRecordForm } from '@/pages/service/recordForm'
import type { OnBoard } from '../types'

/** Tells the page below what its record has become: also to who has left the form before the answer came. */
export type Handover<Stored> = (changed: Stored) => void

/** The form of a new record, or of the one that the page was opened with. `picture` names the field of its picture. */
export function useBoardForm<Fields extends Record<string, string>, Stored extends Fields & OnBoard>(
  store: (before?: Stored) => RecordStore<Fields, Stored>,
  fresh: Fields,
  picture: keyof Fields,
  required: { [Field in keyof Fields]?: string },
) {
  const page = usePage<{ value?: Stored }>()
  const before = page.record('value') as Stored | undefined
  const pictures = usePictures({ to: 'All/', max: 1 })
  const { form, record, save } = useRecordForm(store(before), {
    id: before?.id,
    fresh,
    attached: { [picture]: pictures } as { [Field in keyof Fields]?: typeof pictures },
    required,
    done: before ? '修改成功' : '发布成功',
    after: (sent) => {
      if (before) (page.handover as Handover<Stored> | undefined)?.({ ...before, ...sent })
      page.navigateBack()
    },
  })
  return { form, record, pictures, save, changes: Boolean(before) }
}
