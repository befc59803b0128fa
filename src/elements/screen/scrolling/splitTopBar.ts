// Decides whether scrolling hides the top bars of the menus, and restores that when the viewer returns to a page.
import { useEffect, useState, useSyncExternalStore } from 'react'
import { isTV } from '../../../base/app/device/platform'
import { Navigation } from '../../../base/app/routes/navigation'
import { type ScrollDirection, scrollTracker } from '../../../base/app/routes/scrollTracker'

export const computeSplitTopVisible = (isAtTop: boolean, direction: ScrollDirection): boolean =>
  isTV() ? isAtTop : direction !== 'down'

const splitTopVisibleNow = () => computeSplitTopVisible(scrollTracker.getAtTop(), scrollTracker.getDirection())

/** A scroll position that hides the bar. */
const HIDING_OFFSET = 100

const focusedRouteKey = () => Navigation.getCurrentRoute()?.key

/** Returns a function that restores the top bar of the page that comes to the front. */
export function createTopBarMemory() {
  const leftWithoutBar = new Set<string>()
  let current: string | undefined
  return (routeKey: string | undefined): void => {
    if (current !== undefined && !splitTopVisibleNow()) leftWithoutBar.add(current)
    current = routeKey
    scrollTracker.reset()
    if (routeKey !== undefined && leftWithoutBar.delete(routeKey)) scrollTracker.report(HIDING_OFFSET)
  }
}

export function useResetScrollOnScreenChange(): void {
  const routeKey = useSyncExternalStore(Navigation.subscribe, focusedRouteKey)
  const [enterScreen] = useState(createTopBarMemory)
  useEffect(() => enterScreen(routeKey), [routeKey, enterScreen])
}
