// Genre names in the viewer's language.
import { appStore } from '../stores/appStore'
import { foldText } from '../texts/foldText'
import { getTranslation } from '../texts/texts'
import { toLocalizedUpperCase } from '../texts/toLocalizedUpperCase'

type Label = { language: unknown; text: string }

/**
 * Brings the different shapes of genre entries into one. Entries that aren't objects are dropped,
 * but one without a usable text stays with an empty text, so callers must check for that.
 */
function labelsOf(list: unknown): Label[] {
  if (!Array.isArray(list)) return []
  return list
    .filter(entry => typeof entry === 'object' && entry !== null)
    .map(entry => {
      const text = entry.t ?? entry.g ?? entry.genre
      return { language: entry.l ?? entry.language, text: typeof text === 'string' ? text : '' }
    })
}

type GenreRecord = { t?: unknown; translated?: unknown } | null | undefined

export function getGenreLabel(genre: unknown, language: string): string {
  if (typeof genre === 'string') return genre
  const record = genre as GenreRecord
  // The first array counts even if it is empty, so `{ t: [], translated: [...] }` has an empty
  // label. `namesForViewer` skips empty arrays instead.
  const labels = labelsOf([genre, record?.t, record?.translated].find(Array.isArray))
  // `||` rather than `??`, so that an empty text in the requested language also falls back to the
  // first label.
  return labels.find(label => label.language === language)?.text || labels[0]?.text || ''
}

/** The genre's names in the viewer's language, and those without a language. */
function namesForViewer(genre: unknown): string[] {
  const { selectedLanguage } = appStore.getState()
  const record = genre as GenreRecord
  const lists = [genre, record?.t, record?.translated]
  return labelsOf(lists.find(list => Array.isArray(list) && list.length > 0)).flatMap(({ language, text }) =>
    text && (!language || language === selectedLanguage) ? text : [],
  )
}

type Bundle = { categories?: readonly { items?: readonly { genres?: readonly unknown[] }[] }[] }

/** The options of a genre filter, beginning with the one for all genres. */
export function getCorrectGenres(bundle: Bundle): string[] {
  const genres = (bundle.categories ?? []).flatMap(({ items = [] }) => items.flatMap(item => item.genres ?? []))
  const names = new Map<string, string>()
  // The folded name is the key and the first spelling is kept: "krimi" followed by "Krimi" leaves
  // one entry, "krimi".
  for (const name of genres.flatMap(namesForViewer)) if (!names.has(foldText(name))) names.set(foldText(name), name)
  // Capitalising comes after the duplicates are merged, so it affects just the displayed option.
  const capitalised = Array.from(names.values(), name => toLocalizedUpperCase(name.charAt(0)) + name.slice(1))
  return [getTranslation('all_genres'), ...capitalised]
}

export function filterChannelsByGenre<Channel extends { genres?: readonly unknown[] }>(
  channels: readonly Channel[] | undefined,
  genre: string,
): readonly Channel[] {
  if (!genre || genre === getTranslation('all_genres')) return channels ?? []
  // The option was capitalised for display, so both sides are folded again; a direct comparison
  // would miss channels that store "krimi".
  const folded = foldText(genre)
  return (channels ?? []).filter(({ genres = [] }) =>
    genres.flatMap(namesForViewer).some(name => foldText(name) === folded),
  )
}
