// Whether the top bar of the split menu shows, and how it is found again on the way back to a screen.
import { useEffect, useState, useSyncExternalStore } from 'react'
import { isTV } from '../../app/device/platform'
import { Navigation } from '../../app/routes/navigation'
import { type ScrollDirection, scrollTracker } from '../../app/routes/scrollTracker'

export const computeSplitTopVisible = (isAtTop: boolean, direction: ScrollDirection): boolean =>
  isTV() ? isAtTop : direction !== 'down'

const splitTopVisibleNow = () => computeSplitTopVisible(scrollTracker.getAtTop(), scrollTracker.getDirection())

/** Far enough down to hide the bar. */
const HIDING_OFFSET = 100

const focusedRouteKey = () => Navigation.getCurrentRoute()?.key

/** Told of each screen that comes to the front: it begins at its top, but one that was left without the bar has none. */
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
