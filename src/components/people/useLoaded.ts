import { type ShallowRef, shallowRef } from 'vue'
import { usePage } from '@/platform/window'
import { showRefusal } from '@/pages/service/action'

/** What a page reads once, when it opens: the data when they are there, and whether to offer another try. */
export function useLoaded<T>(read: () => Promise<T>): {
  data: ShallowRef<T | undefined>
  failed: ShallowRef<boolean>
  load: () => Promise<void>
} {
  const page = usePage()
  const data = shallowRef<T>()
  const failed = shallowRef(false)

  async function load(): Promise<void> {
    const release = page.showLoading('加载中……')
    try {
      data.value = await read()
      failed.value = false
    } catch (error) {
      failed.value = true
      showRefusal(page, error)
    } finally {
      release()
    }
  }

  void load()
  return { data, failed, load }
}
