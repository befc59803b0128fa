import type { ContentItem } from '../../schemas/contentItem'
import { changeCurrentProfile } from './pendingIntents'
import type { Recommendation } from './sync/changes'

type Genre = { translated?: Recommendation['genres'] } | null | undefined

/** Counts the genres of a title that the current profile has opened or played. */
export async function setRecommendations(genres: readonly Genre[] | null | undefined): Promise<void> {
  const groups = (genres ?? []).map(genre => genre?.translated ?? []).filter(group => group.length > 0)
  if (groups.length > 0) await changeCurrentProfile({ kind: 'genresWatched', groups })
}

export const countGenres = ({ genres = [] }: Pick<ContentItem, 'genres'>) =>
  setRecommendations(genres.map(labels => ({ translated: labels.map(({ l, t }) => ({ language: l, genre: t })) })))
