import { useState } from 'react'
import { isSameList } from '../../app/isSameList'
import { useCovered } from '../../app/routes/page'
import { useContentStore } from '../../app/stores/contentStore'
import { useFilterStore } from '../../app/stores/filterStore'
import { useProfileStore } from '../../app/stores/profileStore'
import { useUiStore } from '../../app/stores/uiStore'
import { createVisibilityFilter } from '../../content/visibleItems'
import type { ContentItem } from '../../schemas/contentItem'
import { viewerOf } from '../items/viewer'
import { getGridData, resolveGridCategoryIndex } from './gridData'

/**
 * The current category of a type, as far as the profile may see it and the filter bar lets it through. A covered page
 * keeps what it has: the pages over it write to the same stores.
 */
export function useGridItems(type: string): { items: readonly ContentItem[]; categoryIndex: number } {
  const categoryIndex = useContentStore(state => resolveGridCategoryIndex({ type, state }))
  const isCovered = useCovered()
  const sources = [
    type,
    categoryIndex,
    useContentStore(state => state.dataLoadedTimestamp),
    useFilterStore(state => state.query),
    useUiStore(state => state.categoryEditTimestamp),
    useProfileStore(viewerOf),
    useProfileStore(state => state.currentProfile.favorites),
    useProfileStore(state => state.currentProfile.watchings),
    useProfileStore(state => state.currentProfile.recordings),
  ]
  const read = (before: readonly ContentItem[] = []) => {
    const items = getGridData(type).filter(createVisibilityFilter())
    return { sources, categoryIndex, items: isSameList(items, before) ? before : items }
  }
  const [held, setHeld] = useState(read)
  if (isCovered && held.sources.length > 0) setHeld({ ...held, sources: [] })
  if (!isCovered && !isSameList(sources, held.sources)) setHeld(read(held.items))
  return held
}
