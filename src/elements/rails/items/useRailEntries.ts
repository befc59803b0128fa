import { useMemo } from 'react'
import { useProfileStore } from '../../../base/app/stores/profileStore'
import type { RailDescriptor } from '../../../base/schemas/descriptor/rail'
import { LIST_TYPE_TO_SEARCH_SLOT } from '../../../services/content/catalogue/search/searchTypes'
import { useSearch } from '../../../services/content/catalogue/search/useSearch'
import { useContributorContent } from '../../../services/details/useContributorContent'
import { isPersonKind, listTypeOf, RailSource } from '../elements'
import type { CategoryRow } from '../multirail/categoryRows'
import { type RailEntries, withSlides } from './entries'
import { viewerListOf } from './viewerLists'

export type RailEntriesRequest = {
  styling: RailDescriptor
  /** The descriptor's kind of tile. */
  railType: string
  /** The items that the page has loaded for the rail. */
  railData?: RailEntries
  /** The category that the rail shows in a multirail. */
  category?: CategoryRow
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
  const viewerList = useViewerList(styling, contentId)
  const works = useWorks(styling)
  const searchResults = useSearch({ listsPeople: isPersonKind(railType), styling })
  const items = category?.entries ?? viewerList ?? works ?? searchResults ?? railData ?? NONE
  return useMemo(() => withSlides(items, railType, styling.slides), [items, railType, styling.slides])
}

/** The viewer's own list, if the rail shows one. */
export function useViewerList(styling: RailDescriptor, contentId: string): RailEntries | undefined {
  const list = viewerListOf(styling)
  const stored = useProfileStore(state => list && state.currentProfile[list.profileKey])
  const missing = useProfileStore(state => list && state.currentProfile.missingOn)
  // biome-ignore lint/correctness/useExhaustiveDependencies: `read` uses these parts of the profile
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
