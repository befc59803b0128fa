import { ScreenNames as S } from '../../../../base/app/routes/screenNames'
import type { CastEntry } from '../../../../services/details/contributorScreens'
import { usePageEpisode } from '../../../../services/details/pageEpisode'
import { type DetailsSubject, isProgramPage } from '../rowProps'

const NOBODY: readonly CastEntry[] = []

/** Never creates a new array, which the list of photos would treat as new data. */
export function detailsActors({ item, type, seasonIndex = 0 }: DetailsSubject): readonly CastEntry[] {
  if (isProgramPage(type)) return item.program?.mt?.cr?.ac ?? NOBODY
  if (type === S.Seasons) return item.seasons?.[seasonIndex]?.actors ?? NOBODY
  return (item._contentType === 'Movies' && item.actors) || NOBODY
}

type PodcastEpisode = { producer?: string; writer?: string; guests?: string }

const named = (names: readonly (string | undefined)[]) => names.flatMap(name => name?.trim() || [])
const namesOf = (people: readonly CastEntry[] = NOBODY) => named(people.map(({ name }) => name))

/** The actors of a title, even if its page has no row of cast photos. */
function allActors(subject: DetailsSubject): readonly CastEntry[] | undefined {
  const actors = detailsActors(subject)
  return actors.length > 0 || isProgramPage(subject.type) ? actors : subject.item.actors
}

export function creditsOf(subject: DetailsSubject, episode: PodcastEpisode | null, inFull = false) {
  const { item, type } = subject
  if (type === S.Podcast_Episode) {
    return { starring: named([episode?.producer, episode?.writer, episode?.guests]), directors: [] }
  }
  return {
    starring: namesOf(inFull ? allActors(subject) : detailsActors(subject)),
    directors: isProgramPage(type) ? namesOf(item.program?.mt?.cr?.di) : [],
  }
}

export const useCredits = (subject: DetailsSubject, { inFull = false } = {}) =>
  creditsOf(subject, usePageEpisode()?.episode ?? null, inFull)

/** The first three names, followed by "..." if there are more. */
export const shortCastText = (names: readonly string[]) =>
  names.slice(0, 3).join(', ') + (names.length > 3 ? '...' : '')
