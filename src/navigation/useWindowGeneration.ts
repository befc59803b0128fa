import { useEffect, useState } from 'react'
import { useDrawnFor } from '../app/layout/windowDimensions'
import { ACCOUNT_ROUTES, isPlayerRoute } from '../app/routes/routeNames'
import type { Route } from '../app/routes/routeTree'
import { ScreenNames } from '../app/routes/screenNames'

/** A player would start its title again, the loader its work. A menu's pages are asked one by one. */
const outlastsResize = ({ name, state }: Route) =>
  state !== undefined || isPlayerRoute(name) || name === ScreenNames.Loader

const FORMS: readonly string[] = [
  ...ACCOUNT_ROUTES,
  ScreenNames.Login,
  ScreenNames.Profile_Add,
  ScreenNames.Profile_Edit,
]

/** A page that holds what the viewer has typed, or waits for an answer: it is drawn in the new size, but not built anew. */
export const isForm = ({ name }: Route): boolean => FORMS.includes(name)

/**
 * Changes when a page has to be built anew, or a form drawn again, for a resized browser window, an unfolded phone or texts
 * that came late. A covered page waits until it is in front again and has claimed its title back: built at once, it would take that of the
 * page above it. One that holds a dialog waits for that.
 */
export function useWindowGeneration(route: Route, isCovered: boolean, holdsDialog: boolean): string {
  const drawnFor = useDrawnFor()
  const [generation, setGeneration] = useState(drawnFor)
  const waits = isCovered || outlastsResize(route) || (holdsDialog && !isForm(route))
  useEffect(() => {
    if (!waits && generation !== drawnFor) setGeneration(drawnFor)
  }, [waits, drawnFor, generation])
  return generation
}
