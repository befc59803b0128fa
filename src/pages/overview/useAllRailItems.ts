import { useMemo, useState } from 'react'
import { searchStore } from '../../base/app/stores/searchStore'
import type { ScreenElement } from '../../base/schemas/descriptor/elements'
import { RailTypesToFilter } from '../../elements/rails/elements'
import { isRealContent } from '../../elements/rails/items/entries'
import { useFilter } from '../../elements/rails/items/useFilter'
import { useRailEntries } from '../../elements/rails/items/useRailEntries'
import { useCategoryRows } from '../../elements/rails/multirail/categoryRows'
import { findElementAt } from '../../elements/rails/press/elementLocation'
import type { OverviewParams } from '../../elements/rails/press/headButtons'
import type { ListedItem } from '../../services/content/catalogue/contentLists'
import { useSearchSelector } from '../../services/content/catalogue/search/useSearch'
import { useContributorContent } from '../../services/details/useContributorContent'

/** Used for a rail that is no longer in the descriptor. */
const REMOVED_RAIL: ScreenElement = { kind: '', styling: {} }

const isSearching = () => searchStore.getState().searchLoading

export function useAllRailItems({ category: key, contentId, query, person, ...location }: OverviewParams) {
  const [{ kind, styling }] = useState(() => findElementAt(location) ?? REMOVED_RAIL)
  const category = useCategoryRows(key ? (location.screen ?? '') : '', styling).find(row => row.key === key)
  // Ignores the rail's schedule, which may end while the page is open.
  const elements = useMemo(() => [{ kind, styling: { ...styling, scheduler: undefined } }], [kind, styling])
  const { filteredElements, hasResolved } = useFilter(elements, contentId)
  const rail = filteredElements[0]?.styling ?? styling
  const railType = RailTypesToFilter[kind] ?? ''
  const entries = useRailEntries({ styling: rail, railType, railData: rail.data as object[] | undefined, contentId })
  const items = useMemo(
    () => category?.items ?? (entries.filter(isRealContent) as ListedItem[]),
    [category?.items, entries],
  )

  const isSearchLoading = useSearchSelector(isSearching, query ?? '')
  const { status } = useContributorContent()
  const isLoading = !hasResolved || (query && isSearchLoading) || (person && status === 'loading')
  return { rail, title: category?.name, items: items.length > 0 || !isLoading ? items : undefined }
}
