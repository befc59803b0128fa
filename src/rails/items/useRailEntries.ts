// What a drawn rail shows. Most get their items from their page; the viewer's lists, search results and a person's works
// follow their source by themselves.
import { useMemo } from 'react'
import { useProfileStore } from '../../app/stores/profileStore'
import { LIST_TYPE_TO_SEARCH_SLOT } from '../../content/catalogue/search/searchKinds'
import { useSearch } from '../../content/catalogue/search/useSearch'
import { useContributorContent } from '../../details/service/useContributorContent'
import type { RailDescriptor } from '../../schemas/descriptor/rail'
import type { CategoryRow } from '../multirail/categoryRows'
import { isPersonKind, listTypeOf, RailSource } from '../railElements'
import { type RailEntries, withSlides } from './entries'
import { viewerListOf } from './viewerLists'

export type RailEntriesRequest = {
  styling: RailDescriptor
  /** The kind of its tiles. */
  railType: string
  /** The items that the page has loaded for it. */
  railData?: RailEntries
  /** The rail is one category of a multirail. That wins over every other source. */
  category?: CategoryRow
  /** The item that the page is about. */
  contentId?: string
}

const NONE: RailEntries = []

export function useRailEntries({
  styling,
  railType,
  railData,
  category,
  contentId = '',
}: RailEntriesRequest): RailEntries {
  const own = useViewerList(styling, contentId)
  const works = useWorks(styling)
  const found = useSearch({ listsPeople: isPersonKind(railType), styling })
  const items = category?.entries ?? own ?? works ?? found ?? railData ?? NONE
  return useMemo(() => withSlides(items, railType, styling.slides), [items, railType, styling.slides])
}

/** Nothing for a rail that isn't one of the viewer's own lists. */
export function useViewerList(styling: RailDescriptor, contentId: string): RailEntries | undefined {
  const list = viewerListOf(styling)
  const stored = useProfileStore(state => list && state.currentProfile[list.part])
  // What the catalogue lacks is hidden.
  const missing = useProfileStore(state => list && state.currentProfile.missingOn)
  // biome-ignore lint/correctness/useExhaustiveDependencies: see above
  return useMemo(
    () => (stored ? list?.read(styling, contentId) : undefined),
    [stored, missing, list, styling, contentId],
  )
}

function useWorks(styling: RailDescriptor): RailEntries | undefined {
  const { slots } = useContributorContent()
  if (styling.content?.type !== RailSource.ContributorDetails) return undefined
  const slot = LIST_TYPE_TO_SEARCH_SLOT.get(listTypeOf(styling))
  return (slot && slots[slot]) ?? NONE
}
