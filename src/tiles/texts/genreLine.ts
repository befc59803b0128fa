import { findByLanguageOrFirst } from '../../app/texts/findByLanguage'
import type { TileItem } from '../tileProps'

/** "Drama • Crime": each genre in the viewer's language, else in English, else as it was first written. */
export function buildGenreLine(genres: TileItem['genres'], language: string, maxCount = 2): string {
  return (genres ?? [])
    .map(names => findByLanguageOrFirst(names, language, 'English')?.t)
    .filter(Boolean)
    .slice(0, maxCount)
    .join(' • ')
}
