// The titles that viewers search for most.
import { getContentAdapter, hasContentAdapter } from '../../../app/items/contentAdapters'
import type { ContentItem } from '../../../schemas/contentItem'
import { isPlainObject, recordsOf } from '../../../schemas/values'
import { createVisibilityFilter } from '../../visibleItems'
import { filterContentByBundle } from '../catalogueItems'
import { fetchListFile } from '../listFile'

export async function fetchPopularSearches(type: string): Promise<ContentItem[]> {
  // Comes first, as the next line needs the adapter to know which folder to ask.
  if (!hasContentAdapter(type)) return []
  const file = await fetchListFile(getContentAdapter(type).config.contentKey, 'search', 'popular.json')
  // When the file is no record, false is passed on instead of its items. Visibility is judged
  // last, on what the bundle filter lets through.
  return filterContentByBundle(type, recordsOf(isPlainObject(file) && file.items)).filter(createVisibilityFilter())
}
