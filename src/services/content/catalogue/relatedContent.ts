// Loads the titles that the operator has related to a title that the viewer has watched.
import { getContentAdapter } from '../../../base/app/items/contentAdapters'
import type { ContentItem } from '../../../base/schemas/contentItem'
import { recordsOf } from '../../../base/schemas/values'
import { scoreWatchlistSeed } from '../../profiles/watchSeed'
import { createVisibilityFilter } from '../visibleItems'
import { filterContentByBundle } from './catalogueItems'
import { fetchListFile } from './listFile'

/** Without a watched title, `items` is empty and there is no `seedTitle`. */
export type RelatedContent = { items: ContentItem[]; seedTitle?: string }

export async function fetchRelatedContent(type: string): Promise<RelatedContent> {
  const seed = scoreWatchlistSeed(type)
  if (!seed) return { items: [] }
  const folder = getContentAdapter(type).config.contentKey
  const related = recordsOf(await fetchListFile(folder, 'related', `${seed.id}_related.json`))
  const entries = related
    .filter(entry => entry.type === folder)
    .flatMap(entry => recordsOf([entry.contentItem]))
    .filter(item => item._id !== seed.id)
  return { items: filterContentByBundle(type, entries).filter(createVisibilityFilter()), seedTitle: seed.name }
}
