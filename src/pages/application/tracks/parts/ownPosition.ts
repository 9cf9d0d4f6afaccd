import { isNativeApp } from '@/platform/device'
import type { Point } from '@/platform/points'
import { currentPosition, NoPosition, positionsOn } from '@/platform/positions'
import { openAppSettings } from '@/platform/returning'
import type { PageHandle } from '@/platform/window'

/** Where the map of live positions begins; it shows the others also without. */
export async function ownPosition(page: PageHandle<object>): Promise<Point | undefined> {
  try {
    return await currentPosition()
  } catch (error) {
    const reason = error instanceof NoPosition && error.reason
    if (reason === 'denied' && isNativeApp) {
      if (await page.confirm({ message: '需要定位权限', confirmText: '设置' })) await openAppSettings()
    } else if (reason === 'off' && !(await positionsOn())) await page.alert({ message: '系统定位已关闭' })
    else page.toast('none', reason === 'denied' ? '访问位置被拒绝' : '定位错误，请开启GPS')
    return undefined
  }
}
