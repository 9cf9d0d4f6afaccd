import { reactive } from 'vue'
import { usePage } from '@/platform/window'
import { type Id, sameId } from '@/pages/service/people'

/** A line that a form keeps for a record, such as a customer of a project with what they would spend. */
export interface FormLine {
  id: Id
  name: string
}

/**
 * One line on a page of its own: a known one that its opener handed over, or a new one. No record stands in two lines of
 * a form.
 */
export function useLine<Line extends FormLine>({
  fresh,
  others,
  noun,
}: {
  fresh: Line
  /** All lines of the form. */
  others: () => readonly Line[] | undefined
  /** What a line is made for, such as 客户. */
  noun: string
}) {
  const page = usePage<{ value?: Line }>()
  const known = page.record('value') as Line | undefined
  const line = reactive({ ...fresh, ...known }) as Line

  /** Hands the line back, with what the page adds to it. */
  function submit(addition: Partial<Line> = {}): void {
    const taken = others()?.some(({ id }) => sameId(id, line.id) && !sameId(id, known?.id ?? ''))
    if (!line.id) page.toast('none', `请选择${noun}`)
    else if (taken) page.toast('none', `该${noun}已添加，请勿重复提交`)
    else page.answer({ ...line, ...addition })
  }

  return { page, line, submit }
}
