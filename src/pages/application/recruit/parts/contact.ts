/*
 * Gives a page a title-bar button that offers to call the job board's number, provided `canCall`
 * accepts that number.
 */
import { settings } from '@/app/settings'
import { callPhone, canCall } from '@/platform/dialler'
import { onTitleButton, usePage } from '@/platform/window'

/** The title-bar button "联系我们" of the boards. */
export function useContactButton(): void {
  const page = usePage()
  onTitleButton({
    0: {
      when: () => canCall(settings.jobBoardPhone),
      tap: async () => (await page.pick(['电话联系'])) === 0 && callPhone(settings.jobBoardPhone),
    },
  })
}
