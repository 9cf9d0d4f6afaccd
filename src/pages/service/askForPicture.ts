import type { PageHandle } from '@/platform/window'
import { currentUser } from './currentUser'

const asked = new Set<unknown>()

/** Asks somebody without a picture for one, once at each start. */
export async function askForPicture(page: Pick<PageHandle<object>, 'confirm' | 'navigateTo'>): Promise<void> {
  const user = currentUser()
  if (!user.user_id || user.useravatar?.trim() || asked.has(user.user_id)) return
  asked.add(user.user_id)
  if (await page.confirm({ message: '上传头像，并完善个人信息' })) page.navigateTo('pages/personal/personal_info')
}
