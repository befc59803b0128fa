// Name, description and facts of a title for its details page.

import { formatDuration } from '../../../../base/app/items/duration'
import { getGenreLabel } from '../../../../base/app/items/genres'
import { ScreenNames as S } from '../../../../base/app/routes/screenNames'
import { useAppStore } from '../../../../base/app/stores/appStore'
import { findByLanguage } from '../../../../base/app/texts/findByLanguage'
import { getTranslation } from '../../../../base/app/texts/texts'
import { isPlainObject } from '../../../../base/schemas/values'
import { resolveHeroParentalLabel, useBillingCountry } from '../../../../elements/tiles/meta/metaTags'
import { usePageEpisode } from '../../../../services/details/pageEpisode'
import { type DetailsSubject, headingOf, isProgramPage, typeLabelKeyOf } from '../rowProps'

export type Fact = { label: string; isBadge?: boolean }

type FactOptions = {
  language: string
  country?: string
  /** Set on the page of a podcast episode. */
  episodeDuration?: string | number
  /** Includes year and length for all types, not only for films. */
  inFull?: boolean
}

/** The text in the viewer's language, or the first one. */
export const localizedText = (texts: readonly { l?: string; t?: string }[] | undefined, language: string): string =>
  findByLanguage(texts, language)?.t || texts?.[0]?.t || ''

function runtimeLabel(runtime: unknown): string {
  const minutes = Math.floor(Number(runtime))
  return minutes > 0 ? `${Math.floor(minutes / 60) % 24}h ${String(minutes % 60).padStart(2, '0')}m` : ''
}

export function titleFacts(subject: DetailsSubject, options: FactOptions) {
  const { item, type, seasonIndex = 0 } = subject
  const { language, country, episodeDuration, inFull } = options
  const program = isProgramPage(type) ? item.program : undefined
  // Description and year of a series are those of the season that the page shows.
  const source = type === S.Seasons ? item.seasons?.[seasonIndex] : item
  const isDated = inFull || type === S.Movie
  const typeLabelKey = typeLabelKeyOf(type)
  const labels = [
    typeLabelKey && getTranslation(typeLabelKey),
    ...(item.genres ?? []).slice(0, 3).map(genre => getGenreLabel(genre, language)),
    (isDated || type === S.Seasons) && source?.released,
    isDated && runtimeLabel(item.runtime),
    type === S.Podcast_Episode && formatDuration(episodeDuration ?? 0, 'hh:mm'),
  ]
  const facts: Fact[] = labels.filter(Boolean).map(label => ({ label: String(label) }))
  const age =
    (isPlainObject(item.parental) && item.parental.rating) || resolveHeroParentalLabel(item, country) || program?.p
  if (age) facts.push({ label: String(age), isBadge: true })
  return {
    title: headingOf(subject)[1] ?? '',
    description: isProgramPage(type) ? (program?.d ?? '') : localizedText(source?.translations, language),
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
