// Converts the elements of a screen to the rows of its page, each with a unique key.

import { ScreenNames } from '../../base/app/routes/screenNames'
import type { ScreenElementEntry } from '../../base/schemas/descriptor'
import { type ElementStyling, getNestedRailIdentifier, toScreenElement } from '../../base/schemas/descriptor/elements'
import { RailTypes } from '../rails/elements'
import { isRailSupported } from '../rails/Rail'
import { type ElementResolutionContext, type ResolvedElement, resolveElement } from './elementMap'
import { limitRailsForTier } from './railLimit'

export type ScreenRow = {
  /** Stays the same if the row's index changes. */
  key: string
  kind: string
  styling: ElementStyling
  resolved: ResolvedElement
  isRail: boolean
}

/** These screens show all results on every device. */
const UNLIMITED_SCREENS: string[] = [
  ScreenNames.Search,
  ScreenNames.Actor,
  ScreenNames.Artist,
  ScreenNames.Host,
  ScreenNames.Teacher,
  ScreenNames.Author,
]

/** An element that shows nothing has no row, so that neither the first focus nor the arrow keys lead to it. */
const isVisible = ({ railType }: ResolvedElement, styling: ElementStyling) =>
  !railType || isRailSupported(railType, styling)

export function buildScreenRows(
  elements: readonly ScreenElementEntry[],
  context: ElementResolutionContext,
  railLimit: number,
): ScreenRow[] {
  const rows = new Map<ScreenElementEntry, ScreenRow>()
  for (const entry of elements) {
    const element = toScreenElement(entry)
    const resolved = element && resolveElement(element.kind, element.styling, context)
    if (!resolved || !isVisible(resolved, element.styling)) continue
    const { kind, styling } = element
    const key = `${kind}-${getNestedRailIdentifier(styling)}`
    rows.set(entry, { key, kind, styling, resolved: resolved, isRail: Object.hasOwn(RailTypes, kind) })
  }
  const shown = [...rows.keys()]
  const limited = UNLIMITED_SCREENS.includes(context.screenType) ? shown : limitRailsForTier(shown, railLimit)
  return limited.flatMap(entry => rows.get(entry) ?? [])
}
