import { reactive } from 'vue'
import { usePage } from '@/platform/window'
import { useAction } from '@/pages/service/action'
import { usePictures } from '@/pages/service/attachments'
import { currentUser } from '@/pages/service/currentUser'
import { sameId } from '@/pages/service/people'
import { useListedOnce } from '@/pages/service/sendOnce'
import type { OnBoard } from '../types'

/** Tells the page below what its record has become: also to who has left the form before the answer came. */
export type Handover<Stored> = (changed: Stored) => void

/** The form of a new record, or of the one that the page was opened with. `picture` names the field of its picture. */
export function useBoardForm<
  Fields extends Record<Picture | 'name', string>,
  Stored extends Fields & OnBoard,
  Picture extends string,
>(
  fresh: Fields,
  picture: Picture,
  options: {
    save: (fields: Fields, before?: Stored) => Promise<unknown>
    /** The board's records that a search for this name finds. */
    find: (name: string) => Promise<{ rows: readonly Stored[] | null | undefined }>
    /** What the user has yet to fill in. */
    missing: (form: Fields) => string | false | undefined
  },
) {
  const page = usePage<{ value?: Stored }>()
  const before = page.record('value') as Stored | undefined
  const names = Object.keys(fresh) as (keyof Fields)[]
  const form = reactive({ ...fresh }) as Fields
  for (const name of before ? names : []) form[name] = before![name] ?? ('' as never)
  const pictures = usePictures({ to: 'All/', max: 1 })
  pictures.fill(form[picture])

  /** What was published and got no answer stands on the board. */
  const publish = useListedOnce({
    send: (fields: Fields) => options.save(fields),
    read: async () => (await options.find(form.name)).rows,
    searched: true,
    same: (row, fields) =>
      sameId(row.creId, currentUser().user_id) && names.every((name) => (row[name] || '') === (fields[name] as string)),
  })

  const save = useAction(
    async () => {
      const fields: Fields = { ...form, [picture]: (await pictures.addresses()).join() }
      await (before ? options.save(fields, before) : publish(fields))
      if (before) (page.handover as Handover<Stored> | undefined)?.({ ...before, ...fields })
      page.toast('right', before ? '修改成功' : '发布成功')
      page.navigateBack()
    },
    { mask: true },
  )

  function complete(): void {
    const missing = options.missing(form)
    if (missing) page.toast('none', missing)
    else void save()
  }

  return { form, pictures, complete, changes: Boolean(before) }
}
