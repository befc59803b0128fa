import { SHOW_MORE_ITEM_THRESHOLD } from '../../../base/app/constants'
import type { RailDescriptor } from '../../../base/schemas/descriptor/rail'
import { isSlide, isSlideEligibleRailType, mergeSlides } from '../../../services/content/catalogue/slides'
import { isSavedListSource } from '../elements'

/** Functions such as `isAppItem` determine the kind of an entry. */
export type RailEntry = object
export type RailEntries = readonly RailEntry[]

/** Stands for items that are still loading, and is recognised by its identity. */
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

export const shouldShowOverviewAffordance = (contentType: string | undefined, itemCount: number): boolean =>
  isSavedListSource(contentType) || itemCount > SHOW_MORE_ITEM_THRESHOLD

type HeadButtons = { hasMoreButton?: boolean; showEpgBlock?: boolean; contentType?: string }

export function withRailHeadButtons(items: RailEntries, options: HeadButtons): RailEntries {
  const hasGuide = options.showEpgBlock && items.length > 0
  const hasMore = options.hasMoreButton && shouldShowOverviewAffordance(options.contentType, items.length)
  return [...(hasGuide ? [EPG] : []), ...(hasMore ? [MORE_BUTTON] : []), ...items]
}

/** A slide's position counts from the first item, after the buttons. */
export function withSlides(entries: RailEntries, railType: string, slides: RailDescriptor['slides']): RailEntries {
  const firstItem = entries.findIndex(entry => !isRailHeadButton(entry))
  if (firstItem < 0 || !slides?.length || !isSlideEligibleRailType(railType)) return entries
  return [...entries.slice(0, firstItem), ...mergeSlides(entries.slice(firstItem), slides)]
}
