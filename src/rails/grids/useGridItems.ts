import { useEffectEvent, useLayoutEffect, useState } from 'react'
import { shallowEqualLists } from '../../app/items/shallowEqualLists'
import { useIsCovered, useRoute } from '../../app/routes/page'
import { useContentStore } from '../../app/stores/contentStore'
import { useFilterStore } from '../../app/stores/filterStore'
import { useProfileStore } from '../../app/stores/profileStore'
import { useUiStore } from '../../app/stores/uiStore'
import { viewerKey } from '../../app/stores/viewer'
import { createVisibilityFilter } from '../../content/visibleItems'
import type { ContentItem } from '../../schemas/contentItem'
import { getGridCategory, getGridData, resolveGridCategoryIndex, returnToGridCategory } from './gridData'

/**
 * The current category of a type, as far as the profile may see it and the filter bar lets it through. A covered page
 * keeps what it has, and its category: the pages over it write to the same stores.
 */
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
      category: getGridCategory(type),
      items: shallowEqualLists(items, before) ? before : items,
    }
  }
  const [held, setHeld] = useState(read)
  // Without sources, the page has been covered since they were read.
  const wasCovered = held.sources.length === 0
  if (isCovered && !wasCovered) setHeld({ ...held, sources: [] })
  if (!isCovered && !wasCovered && !shallowEqualLists(sources, held.sources)) setHeld(read(held.items))

  const comeBack = useEffectEvent(() => {
    if (!wasCovered) return
    // A genre tile may have chosen another one for this page.
    if (params === held.params || !params?.category) returnToGridCategory(type, held.category)
    setHeld(read(held.items))
  })
  useLayoutEffect(() => {
    if (!isCovered) comeBack()
  }, [isCovered])
  return held
}
