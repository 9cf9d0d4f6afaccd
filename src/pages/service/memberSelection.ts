import { type ShallowRef, shallowRef, watch } from 'vue'
import { onShow, type PageHandle, type RouteName, type RouteValues, usePage } from '@/platform/window'
import { parkedForm } from './parkedForm'
import type { ChosenPerson } from './people'

/** What a people picker and the page that opened it exchange. */
export interface MemberSelection {
  select: ChosenPerson[]
  /** Which of the form's fields the choice is for: `type` in mails and meetings, `flage` in notices to be signed. */
  type?: number | string
  flage?: number
  /** Of a group chat whose members are chosen. */
  groupId?: string
  chromalltitle?: string
  applytypeId?: string
}

export const memberSelection = parkedForm<MemberSelection>('selectpeople', 'plain')

/**
 * Opens a people picker with the present choice and brings the new one: the same people when the user goes back, nobody
 * when everybody was taken out.
 *
 *     members.value = await choosePeople(page, 'pages/application/project/project_people', { select: members.value })
 */
export async function choosePeople(
  page: Pick<PageHandle<object>, 'choose'>,
  route: RouteName,
  selection: MemberSelection,
  values?: RouteValues,
): Promise<ChosenPerson[]> {
  // A notice may lead away from the picker, to a group whose members are chosen under the same key.
  const flow = crypto.randomUUID()
  memberSelection.write(selection, flow)
  const answer = (await page.choose(route, values, flow)) as MemberSelection | undefined
  // Some pickers keep every tap under the key and need no confirmation.
  const chosen = answer ?? memberSelection.read(flow)
  memberSelection.clear()
  if (!chosen) return selection.select
  // Pickers describe people in their own way; for the form only who comes or goes is a change.
  const before = new Map(selection.select.map((person) => [String(person.id), person]))
  return chosen.select.map((person) => before.get(String(person.id)) ?? person)
}

/**
 * For the picker: the people whom its opener handed over, and the function that hands the choice back. With `everyTap`
 * the choice counts also for those who then simply go back.
 */
export function useMemberSelection({ everyTap = false } = {}): {
  select: ShallowRef<ChosenPerson[]>
  asked: Partial<MemberSelection>
  answer: () => void
} {
  const page = usePage()
  const flow = page.handover as string | undefined
  const asked: Partial<MemberSelection> = memberSelection.read(flow) ?? {}
  const select = shallowRef(asked.select ?? [])
  const selection = () => ({ ...asked, select: select.value })
  if (everyTap) {
    const keep = () => memberSelection.write(selection(), flow)
    watch(select, keep)
    onShow(keep)
  }
  return { select, asked, answer: () => page.answer(selection()) }
}
