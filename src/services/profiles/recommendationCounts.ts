import type { ContentItem } from '../../base/schemas/contentItem'
import { submitProfileChange } from './documentSync'

/** Counts the genres of a title for the current profile. */
export async function setRecommendations(genres: ContentItem['genres'] = []): Promise<void> {
  const groups = genres
    .map(labels => labels.map(({ l, t }) => ({ language: l, genre: t })))
    .filter(group => group.length > 0)
  if (groups.length > 0) await submitProfileChange({ kind: 'genresWatched', groups })
}
