import { handleOf, type PageHandle } from './page'
import { topPage } from './screen'
import { findTarget, relaunch } from './window'
import type { RouteName } from './types'

/** The page in front, for code that belongs to no page, such as push messages; nothing before the first page. */
export function pageInFront(): PageHandle<Record<string, string>> | undefined {
  const page = topPage()
  return page && handleOf(page)
}

/**
 * Closes every page and opens this one: for the start and a change of user, which belong to no page. What changes the user
 * runs `between`, so that no page sees it happen.
 */
export function reLaunch(route: RouteName, between?: () => unknown): Promise<boolean> {
  return relaunch(findTarget(`/${route}`), between)
}
