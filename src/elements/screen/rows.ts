// Converts the elements of a screen to the rows of its page.

import { ScreenNames } from '../../base/app/routes/screenNames'
import {
  type ElementStyling,
  getNestedRailIdentifier,
  type ScreenElement,
} from '../../base/schemas/descriptor/elements'
import { RailTypes } from '../rails/elements'
import { isRailSupported } from '../rails/Rail'
import { type ElementResolutionContext, type ResolvedElement, resolveElement } from './elementMap'
import { limitRailsForTier } from './railLimit'

export type ScreenRow = ScreenElement & {
  /** Stays the same if the row's index changes. */
  key: string
  resolved: ResolvedElement
  isRail: boolean
}

/** On these screens, the number of rails isn't limited. */
const UNLIMITED_SCREENS: string[] = [
  ScreenNames.Search,
  ScreenNames.Actor,
  ScreenNames.Artist,
  ScreenNames.Host,
  ScreenNames.Teacher,
  ScreenNames.Author,
]

/** A plain rail that this device doesn't support has no row. */
const isVisible = ({ railType }: ResolvedElement, styling: ElementStyling) =>
  !railType || isRailSupported(railType, styling)

export function buildScreenRows(
  elements: readonly ScreenElement[],
  context: ElementResolutionContext,
  railLimit: number,
): ScreenRow[] {
  const rows = elements.flatMap(({ kind, styling }): ScreenRow[] => {
    const resolved = resolveElement(kind, styling, context)
    if (!resolved || !isVisible(resolved, styling)) return []
    const key = `${kind}-${getNestedRailIdentifier(styling)}`
    return [{ key, kind, styling, resolved, isRail: Object.hasOwn(RailTypes, kind) }]
  })
  return UNLIMITED_SCREENS.includes(context.screenType) ? rows : limitRailsForTier(rows, railLimit)
}
