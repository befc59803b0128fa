import { findByLanguageOrFirst } from '../../../base/app/texts/findByLanguage'
import type { TileItem } from '../props'

/** "Drama • Crime" */
export function buildGenreLine(genres: TileItem['genres'], language: string, maxCount = 2): string {
  return (genres ?? [])
    .map(names => findByLanguageOrFirst(names, language, 'English')?.t)
    .filter(Boolean)
    .slice(0, maxCount)
    .join(' • ')
}
