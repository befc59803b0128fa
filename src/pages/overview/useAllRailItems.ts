// All items of a rail, found as the rail itself finds them.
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

/** Of a rail that the operator has taken away. */
const GONE = { kind: '', styling: {} } as ScreenElement

const isSearching = () => searchStore.getState().searchLoading

export function useAllRailItems({ category: key, contentId, query, person, ...place }: OverviewParams) {
  const [{ kind, styling }] = useState(() => findElementAt(place) ?? GONE)
  const category = useCategoryRows(key ? (place.screen ?? '') : '', styling).find(row => row.key === key)
  // Its time may be over while somebody looks through it.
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

  const isAsked = useSearchSelector(isSearching, query ?? '')
  const { status } = useContributorContent()
  const isComing = !hasResolved || (query && isAsked) || (person && status === 'loading')
  return { rail, title: category?.name, items: items.length > 0 || !isComing ? items : undefined }
}
