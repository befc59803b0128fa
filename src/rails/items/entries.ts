// What stands in a rail: titles, and beside them the buttons at its head, the operator's slides, applications and people.
import { SHOW_MORE_ITEM_THRESHOLD } from '../../app/constants'
import { isSlide, isSlideEligibleRailType, mergeSlides } from '../../content/catalogue/slides'
import type { RailDescriptor } from '../../schemas/descriptor/rail'
import { isSavedListSource } from '../railElements'

/** The tests below tell what it is. */
export type RailEntry = object
export type RailEntries = readonly RailEntry[]

/** In the place of items that are still being asked for: this list itself, not any empty one. */
export const PENDING_ENTRIES: RailEntries = []

export type RailHeadButton = { type: 'More' | 'EPG' }

export type AppItem = {
  name: string
  images: { widescreen?: string; square?: string }
  color?: string
  package: string
}

export const MORE_BUTTON: RailHeadButton = { type: 'More' }
const EPG: RailHeadButton = { type: 'EPG' }

export const isRailHeadButton = (entry: RailEntry): entry is RailHeadButton =>
  'type' in entry && (entry.type === MORE_BUTTON.type || entry.type === EPG.type)

export const isAppItem = (entry: RailEntry): entry is AppItem => 'package' in entry && Boolean(entry.package)

export const isRealContent = (entry: RailEntry): boolean => !isSlide(entry) && !isRailHeadButton(entry)

export const hasRealRailContent = (entries: RailEntries): boolean => entries.some(isRealContent)

/** Whether a rail leads to a page with all of its items. */
export const shouldShowOverviewAffordance = (contentType: string | undefined, itemCount: number): boolean =>
  isSavedListSource(contentType) || itemCount > SHOW_MORE_ITEM_THRESHOLD

type HeadButtons = { hasMoreButton?: boolean; showEpgBlock?: boolean; contentType?: string }

export function withRailHeadButtons(items: RailEntries, wanted: HeadButtons): RailEntries {
  const hasGuide = wanted.showEpgBlock && items.length > 0
  const hasMore = wanted.hasMoreButton && shouldShowOverviewAffordance(wanted.contentType, items.length)
  return [...(hasGuide ? [EPG] : []), ...(hasMore ? [MORE_BUTTON] : []), ...items]
}

/** Slides count their places from the first item on, behind the buttons. A rail without items shows none. */
export function withSlides(entries: RailEntries, railType: string, slides: RailDescriptor['slides']): RailEntries {
  const firstItem = entries.findIndex(entry => !isRailHeadButton(entry))
  if (firstItem < 0 || !slides?.length || !isSlideEligibleRailType(railType)) return entries
  return [...entries.slice(0, firstItem), ...mergeSlides(entries.slice(firstItem), slides)]
}
