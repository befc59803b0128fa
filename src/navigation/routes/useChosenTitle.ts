import { getContentAdapter, hasContentAdapter } from '../../app/items/contentAdapters'
import { useContentStore } from '../../app/stores/contentStore'

/** The title that the viewer has opened of a content type; empty if there is none. */
export const useChosenTitle = (type: string): string =>
  useContentStore(() => {
    if (!hasContentAdapter(type)) return ''
    const adapter = getContentAdapter(type)
    const { item } = adapter.getNavState()
    return item ? adapter.getTitle(item) : ''
  })
