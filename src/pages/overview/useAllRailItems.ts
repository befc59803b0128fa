// Loads all items of a rail in the same way as the rail itself.
import { useMemo, useState } from 'react'
import { searchStore } from '../../app/stores/searchStore'
import type { ListedItem } from '../../content/catalogue/contentLists'
import { useSearchSelector } from '../../content/catalogue/search/useSearch'
import { useContributorContent } from '../../details/service/useContributorContent'
import { isRealContent } from '../../rails/items/entries'
import { useFilter } from '../../rails/items/useFilter'
import { useRailEntries } from '../../rails/items/useRailEntries'
import { useCategoryRows } from '../../rails/multirail/categoryRows'
import { findElementAt } from '../../rails/press/elementLocation'
import type { OverviewParams } from '../../rails/press/headButtons'
import { RailTypesToFilter } from '../../rails/railElements'
import type { ScreenElementEntry } from '../../schemas/descriptor'
import { type ScreenElement, toScreenElement } from '../../schemas/descriptor/elements'

/** Used for a rail that the operator has removed. */
const REMOVED_RAIL = { kind: '', styling: {} } as ScreenElement

const isSearching = () => searchStore.getState().searchLoading

export function useAllRailItems({ category: key, contentId, query, person, ...location }: OverviewParams) {
  const [{ kind, styling }] = useState(() => findElementAt(location) ?? REMOVED_RAIL)
  const category = useCategoryRows(key ? (location.screen ?? '') : '', styling).find(row => row.key === key)
  // The rail's scheduled time may end while the viewer looks through the page, so the schedule is ignored.
  const elements = useMemo(
    () => [{ [kind]: { ...styling, scheduler: undefined } } as ScreenElementEntry],
    [kind, styling],
  )
  const { filteredElements, hasResolved } = useFilter(elements, contentId)
  const rail = toScreenElement(filteredElements[0])?.styling ?? styling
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
