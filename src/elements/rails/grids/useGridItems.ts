import { useEffectEvent, useLayoutEffect, useState } from 'react'
import { shallowEqualLists } from '../../../base/app/items/shallowEqualLists'
import { useIsCovered, useRoute } from '../../../base/app/routes/page'
import { useContentStore } from '../../../base/app/stores/contentStore'
import { useFilterStore } from '../../../base/app/stores/filterStore'
import { useProfileStore } from '../../../base/app/stores/profileStore'
import { useUiStore } from '../../../base/app/stores/uiStore'
import { viewerKey } from '../../../base/app/stores/viewer'
import type { ContentItem } from '../../../base/schemas/contentItem'
import { createVisibilityFilter } from '../../../services/content/visibleItems'
import { getGridCategoryKey, getGridData, resolveGridCategoryIndex, returnToGridCategory } from './data'

/** A covered page keeps its items and category. */
export function useGridItems(type: string): { items: readonly ContentItem[]; category: string } {
  const categoryIndex = useContentStore(state => resolveGridCategoryIndex({ type, state }))
  const isCovered = useIsCovered()
  const { key: page = '', params } = useRoute() ?? {}
  const query = useFilterStore(({ queries }) => queries[page] ?? '')
  const sources = [
    type,
    categoryIndex,
    useContentStore(state => state.dataLoadedTimestamp),
    query,
    useUiStore(state => state.categoryEditTimestamp),
    useProfileStore(viewerKey),
    useProfileStore(state => state.currentProfile.favorites),
    useProfileStore(state => state.currentProfile.watchings),
    useProfileStore(state => state.currentProfile.recordings),
  ]
  const read = (before: readonly ContentItem[] = []) => {
    const items = getGridData(type, query).filter(createVisibilityFilter())
    return {
      sources,
      params,
      category: getGridCategoryKey(type),
      items: shallowEqualLists(items, before) ? before : items,
    }
  }
  const [current, setCurrent] = useState(read)
  // `sources` is empty while the page is covered.
  const wasCovered = current.sources.length === 0
  if (isCovered && !wasCovered) setCurrent({ ...current, sources: [] })
  if (!isCovered && !wasCovered && !shallowEqualLists(sources, current.sources)) setCurrent(read(current.items))

  const restore = useEffectEvent(() => {
    if (!wasCovered) return
    // The page returns to the category that it showed before, unless a genre tile has selected another one.
    if (params === current.params || !params?.category) returnToGridCategory(type, current.category)
    setCurrent(read(current.items))
  })
  useLayoutEffect(() => {
    if (!isCovered) restore()
  }, [isCovered])
  return current
}
