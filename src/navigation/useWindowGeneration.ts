import { useEffect, useState } from 'react'
import { isBrowser } from '../app/device/platform'
import { useWindowDimensions } from '../app/layout/windowDimensions'
import { isPlayerRoute } from '../app/routes/routeNames'
import type { Route } from '../app/routes/routeTree'
import { ScreenNames } from '../app/routes/screenNames'

/** A player would start its title again, the loader its work. A menu's pages are asked one by one. */
const outlastsResize = ({ name, state }: Route) =>
  state !== undefined || isPlayerRoute(name) || name === ScreenNames.Loader

/**
 * Changes when a page has to be built anew for a resized browser window. A covered page waits until it is in front again
 * and has claimed its title back: built at once, it would take that of the page above it.
 */
export function useWindowGeneration(route: Route, isCovered: boolean): number {
  const { resizeCount } = useWindowDimensions()
  const [generation, setGeneration] = useState(resizeCount)
  const waits = isCovered || !isBrowser() || outlastsResize(route)
  useEffect(() => {
    if (!waits) setGeneration(resizeCount)
  }, [waits, resizeCount])
  return generation
}
