import { isNativeApp } from '@/platform/device'
import type { Position } from '@/platform/positions'
import { openAppSettings } from '@/platform/returning'
import type { PageHandle } from '@/platform/window'
import { locate } from '@/pages/service/locate'
import type { CheckInRule } from '../types'
import { mayBeInside } from './checkIn'

/**
 * Finds the place of a punch. Where the position is too vague to say that it lies outside, the user decides whether it
 * counts.
 */
export async function locatePunch(
  page: PageHandle<object>,
  rule: CheckInRule | undefined,
): Promise<Position | undefined> {
  const place = await locate(page, '数据加载中……')
  if (!place || !mayBeInside(rule, place)) return place
  const ways = ['重新定位', '按范围外打卡', ...(isNativeApp ? ['开启精确位置'] : [])]
  const error = `定位误差约${Math.ceil(place.accuracy)}米，您可能仍在打卡范围内`
  switch (await page.pick(ways, error)) {
    case 0:
      return locatePunch(page, rule)
    case 1:
      return place
    case 2:
      await openAppSettings()
  }
  return undefined
}
