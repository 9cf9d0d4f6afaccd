import { computed } from 'vue'
import { useRights } from '@/pages/service/areaRights'

/** Menu entry whose rights cover the members of the company, and the right to manage them. */
const [entry, right] = ['CDBH00036', 'CDBH000360']

/** Whether the user may manage members; undefined until the server has told. `button` is offered only then. */
export function useMemberRight(button?: number) {
  const rights = useRights('pages/book/home', entry, button === undefined ? {} : { [button]: right })
  return computed(() => rights.value?.has(right))
}
