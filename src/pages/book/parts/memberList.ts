import { computed, shallowRef } from 'vue'
import { initialOf } from '@/platform/pinyin'
import { readStore, writeCopy } from '@/platform/store'
import { onReady, usePage } from '@/platform/window'
import { showRefusal, useNewest } from '@/pages/service/action'
import { currentUser } from '@/pages/service/currentUser'
import type { PersonLetterGroup } from '@/pages/service/people'
import { members } from '../api'
import type { CompanyMemberRecord } from '../types'

interface BookListCache {
  allList: CompanyMemberRecord[]
  /** Seconds since the epoch. */
  time: number
}

/** Seconds for which a stored list counts as fresh. */
const maxAge = 2

/** All members of the company under their letters: the last known list at once, then the present one. */
export function useMemberList() {
  const page = usePage()
  const newest = useNewest()
  const key = `homelist_book${currentUser().user_id}`
  const list = shallowRef(readStore<BookListCache>(key)?.allList)
  let begun = false

  const groups = computed(() => {
    if (!list.value) return undefined
    const letters = new Map<string, PersonLetterGroup>()
    for (const member of list.value) {
      const later = initialOf(member.name)
      const group = letters.get(later) ?? { later, data: [] }
      group.data.push({ ...member, positionName: [member.deptname, member.responseName].filter(Boolean).join('-') })
      letters.set(later, group)
    }
    return [...letters.values()]
  })

  async function load(): Promise<void> {
    begun = true
    const now = Math.round(Date.now() / 1000)
    const cache = readStore<BookListCache>(key)
    // A time in the future comes from a clock that was set back.
    const age = cache ? now - cache.time : Infinity
    if (list.value && age >= 0 && age <= maxAge) return
    const release = list.value ? undefined : page.showLoading()
    try {
      const fresh = await newest(members())
      // An unchanged list of thousands isn't drawn again.
      if (JSON.stringify(fresh) !== JSON.stringify(list.value)) list.value = fresh
      writeCopy(key, { allList: fresh, time: now } satisfies BookListCache)
    } catch (error) {
      showRefusal(page, error)
    } finally {
      release?.()
    }
  }

  // The tab stands before its first tap: nobody has to wait for what can come until then.
  onReady(() => void (begun || list.value || load()))
  return { groups, load }
}
