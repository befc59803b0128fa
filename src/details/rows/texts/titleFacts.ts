// What a details page says about its title. Heroes and tiles word this otherwise: see src/tiles/meta.

import { formatDuration } from '../../../app/items/duration'
import { getGenreLabel } from '../../../app/items/genres'
import { ScreenNames as S } from '../../../app/routes/screenNames'
import { useAppStore } from '../../../app/stores/appStore'
import { findByLanguage } from '../../../app/texts/findByLanguage'
import { getTranslation } from '../../../app/texts/texts'
import { isPlainObject } from '../../../schemas/values'
import { resolveHeroParentalLabel, useBillingCountry } from '../../../tiles/meta/metaTags'
import { usePageEpisode } from '../../service/pageEpisode'
import { type DetailsSubject, headingOf, isProgramPage, typeLabelKeyOf } from '../rowProps'

export type Fact = { label: string; isBadge?: boolean }

type Reader = {
  language: string
  country?: string
  /** Of the podcast episode on show. */
  episodeDuration?: string | number
  /** Also with the year and the length of what is no film. */
  inFull?: boolean
}

/** In the viewer's language, else in the first one. */
export const localizedText = (texts: readonly { l?: string; t?: string }[] | undefined, language: string): string =>
  findByLanguage(texts, language)?.t || texts?.[0]?.t || ''

function runtimeLabel(runtime: unknown): string {
  const minutes = Math.floor(Number(runtime))
  return minutes > 0 ? `${Math.floor(minutes / 60) % 24}h ${String(minutes % 60).padStart(2, '0')}m` : ''
}

export function titleFacts(subject: DetailsSubject, reader: Reader) {
  const { item, type, seasonIndex = 0 } = subject
  const { language, country, episodeDuration, inFull } = reader
  const program = isProgramPage(type) ? item.program : undefined
  // A series has its text and its year from the season.
  const told = type === S.Seasons ? item.seasons?.[seasonIndex] : item
  const isDated = inFull || type === S.Movie
  const typeWord = typeLabelKeyOf(type)
  const labels = [
    typeWord && getTranslation(typeWord),
    ...(item.genres ?? []).slice(0, 3).map(genre => getGenreLabel(genre, language)),
    (isDated || type === S.Seasons) && told?.released,
    isDated && runtimeLabel(item.runtime),
    type === S.Podcast_Episode && formatDuration(episodeDuration ?? 0, 'hh:mm'),
  ]
  const facts: Fact[] = labels.filter(Boolean).map(label => ({ label: String(label) }))
  const age =
    (isPlainObject(item.parental) && item.parental.rating) || resolveHeroParentalLabel(item, country) || program?.p
  if (age) facts.push({ label: String(age), isBadge: true })
  return {
    title: headingOf(subject)[1] ?? '',
    description: isProgramPage(type) ? (program?.d ?? '') : localizedText(told?.translations, language),
    facts,
  }
}

export const useTitleFacts = (subject: DetailsSubject, { inFull = false } = {}) =>
  titleFacts(subject, {
    inFull,
    language: useAppStore(state => state.selectedLanguage),
    country: useBillingCountry(),
    episodeDuration: usePageEpisode()?.episode.duration,
  })
