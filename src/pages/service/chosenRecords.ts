import { type ShallowRef, shallowRef } from 'vue'
import { type PageHandle, type RouteName, type RouteValues, usePage } from '@/platform/window'
import { type ParkedForm, parkedForm } from './parkedForm'
import type { Id } from './people'

/** A record that a form or a picker holds as chosen, such as a supplier. */
export interface ChosenRecord {
  id: Id
  name: string
}

/** The same as pages leave it for each other. */
interface MultiPickEntry {
  fullname: string
  id: Id
}

type ChosenRecords = ParkedForm<MultiPickEntry[]>

/** Describes the storage key under which a picker and the forms that open it exchange their records. */
export const chosenRecords = (key: string): ChosenRecords => parkedForm<MultiPickEntry[]>(key, 'plain')

/**
 * Opens a picker of records with the present choice and brings the new one: the same records when the user goes back,
 * none when all were taken out.
 *
 *     suppliers.value = await chooseRecords(page, chosenSuppliers, 'pages/…/CustomerCompany', suppliers.value)
 */
export async function chooseRecords(
  page: Pick<PageHandle<object>, 'choose'>,
  store: ChosenRecords,
  route: RouteName,
  chosen: readonly ChosenRecord[],
  values?: RouteValues,
): Promise<ChosenRecord[]> {
  store.write(chosen.map(({ id, name }) => ({ fullname: name, id })))
  const answer = (await page.choose(route, values)) as ChosenRecord[] | undefined
  store.clear()
  return answer ?? [...chosen]
}

/** For the picker: the records that its opener handed over, and the function that hands the choice back. */
export function useChosenRecords(store: ChosenRecords): { select: ShallowRef<ChosenRecord[]>; answer: () => void } {
  const page = usePage()
  const select = shallowRef((store.read() ?? []).map(({ fullname, id }) => ({ id, name: fullname })))
  return { select, answer: () => page.answer(select.value) }
}
