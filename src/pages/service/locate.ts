import { isNativeApp } from '@/platform/device'
import { currentPosition, NoPosition, type Position, positionsAllowed } from '@/platform/positions'
import { openAppSettings } from '@/platform/returning'
import type { PageHandle } from '@/platform/window'

/**
 * Finds where the phone is, under a mask when one is named. Where it can't, the user hears what to do about it, and
 * nothing is returned.
 */
export async function locate(page: PageHandle<object>, mask?: string): Promise<Position | undefined> {
  const release = mask ? page.showLoading(mask) : () => {}
  try {
    return await currentPosition()
  } catch (error) {
    release()
    if (!(error instanceof NoPosition)) throw error
    return await explain[error.reason](page, mask)
  } finally {
    release()
  }
}

/** Asks for the permission to know positions where it is missing; without it the user hears what to do. */
export const mayLocate = async (page: PageHandle<object>): Promise<boolean> =>
  (await positionsAllowed()) || Boolean(await locate(page, '数据加载中……'))

const explain: Record<
  NoPosition['reason'],
  (page: PageHandle<object>, mask?: string) => Promise<Position | undefined>
> = {
  async off(page) {
    page.toast('none', '请开启定位服务')
    return undefined
  },
  async denied(page) {
    const title = '没有定位权限'
    // To pages by plain HTTP browsers never give positions, whatever the user allows.
    const way = isSecureContext
      ? '请在浏览器的网站设置中允许使用位置信息，然后重试。'
      : '浏览器只向 https 网页提供位置信息，请联系管理员。'
    if (!isNativeApp) await page.alert({ title, message: way })
    else if (await page.confirm({ title, message: '请在系统设置中允许使用位置信息。', confirmText: '去设置' }))
      await openAppSettings()
    return undefined
  },
  async silent(page, mask) {
    const message = '请确认定位服务已开启，或到信号较好的地方重试。'
    const again = await page.confirm({ title: '暂时无法获取位置', message, confirmText: '重试' })
    return again ? locate(page, mask) : undefined
  },
}
