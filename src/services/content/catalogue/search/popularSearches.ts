import { getContentAdapter, hasContentAdapter } from '../../../../base/app/items/contentAdapters'
import type { ContentItem } from '../../../../base/schemas/contentItem'
import { isPlainObject, recordsOf } from '../../../../base/schemas/values'
import { createVisibilityFilter } from '../../visibleItems'
import { filterContentByBundle } from '../catalogueItems'
import { fetchListFile } from '../listFile'

export async function fetchPopularSearches(type: string): Promise<ContentItem[]> {
  if (!hasContentAdapter(type)) return []
  const file = await fetchListFile(getContentAdapter(type).config.contentKey, 'search', 'popular.json')
  return filterContentByBundle(type, recordsOf(isPlainObject(file) && file.items)).filter(createVisibilityFilter())
}
