// The rows of a page: which elements become one, and by which name each is known.

import { ScreenNames } from '../app/routes/screenNames'
import { getNestedRailIdentifier } from '../rails/nestedRailIdentifier'
import { isRailSupported } from '../rails/Rail'
import { RailTypes } from '../rails/railElements'
import type { ScreenElementEntry } from '../schemas/descriptor'
import { type ElementStyling, numberDuplicateNames, toScreenElement } from '../schemas/descriptor/elements'
import { type ElementResolutionContext, type ResolvedElement, resolveElement } from './elementMap'
import { limitRailsForTier } from './railLimit'

export type ScreenRow = {
  /** Stays the same wherever the row stands. */
  key: string
  kind: string
  styling: ElementStyling
  drawn: ResolvedElement
  isRail: boolean
}

/** These show everything that was found, on any device. */
const UNLIMITED_SCREENS: string[] = [
  ScreenNames.Search,
  ScreenNames.Actor,
  ScreenNames.Artist,
  ScreenNames.Host,
  ScreenNames.Teacher,
  ScreenNames.Author,
]

/** What draws nothing is no row, so that the first focus and the arrows never lead to it. */
const takesRoom = ({ railType }: ResolvedElement, styling: ElementStyling) =>
  !railType || isRailSupported(railType, styling)

export function buildScreenRows(
  elements: readonly ScreenElementEntry[],
  context: ElementResolutionContext,
  railLimit: number,
): ScreenRow[] {
  const rows = new Map<ScreenElementEntry, ScreenRow>()
  for (const entry of elements) {
    const element = toScreenElement(entry)
    const drawn = element && resolveElement(element.kind, element.styling, context)
    if (!drawn || !takesRoom(drawn, element.styling)) continue
    const { kind, styling } = element
    const key = `${kind}-${getNestedRailIdentifier(styling)}`
    rows.set(entry, { key, kind, styling, drawn, isRail: Object.hasOwn(RailTypes, kind) })
  }
  const shown = [...rows.keys()]
  const kept = UNLIMITED_SCREENS.includes(context.screenType) ? shown : limitRailsForTier(shown, railLimit)
  const drawn = kept.flatMap(entry => rows.get(entry) ?? [])
  // An operator may show the same list twice, and several promotions of one kind.
  const keys = numberDuplicateNames(drawn.map(({ key }) => key))
  return drawn.map((row, index) => ({ ...row, key: keys[index]! }))
}
