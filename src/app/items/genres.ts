// Genre names in the viewer's language. Besides the list of labels that items carry, the older forms of catalogue
// files are read: a plain text, and records that hold the list as `t` or `translated`.
import type { ContentItem } from '../../schemas/contentItem'
import { appStore } from '../stores/appStore'
import { folded } from '../texts/folded'
import { inCapitals } from '../texts/inCapitals'
import { getTranslation } from '../texts/texts'

type Label = { language: unknown; text: string }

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
  const labels = labelsOf([genre, record?.t, record?.translated].find(Array.isArray))
  return labels.find(label => label.language === language)?.text || labels[0]?.text || ''
}

type Bundle = { categories?: readonly { items?: readonly { genres?: readonly unknown[] }[] }[] }

/** The choices of a genre filter. The first one means all genres. */
export function getCorrectGenres(bundle: Bundle): string[] {
  const { selectedLanguage } = appStore.getState()
  const genres = (bundle.categories ?? []).flatMap(({ items = [] }) => items.flatMap(item => item.genres ?? []))
  const names = new Map<string, string>()
  for (const genre of genres) {
    const record = genre as GenreRecord
    const lists = [genre, record?.t, record?.translated]
    for (const { language, text } of labelsOf(lists.find(list => Array.isArray(list) && list.length > 0))) {
      const isForViewer = !language || language === selectedLanguage
      if (text && isForViewer && !names.has(folded(text))) names.set(folded(text), text)
    }
  }
  const capitalised = Array.from(names.values(), name => inCapitals(name.charAt(0)) + name.slice(1))
  return [getTranslation('all_genres'), ...capitalised]
}

export function filterChannelsByGenre<Channel extends Pick<ContentItem, 'genres'>>(
  channels: readonly Channel[] | undefined,
  genre: string,
): readonly Channel[] {
  if (!genre || genre === getTranslation('all_genres')) return channels ?? []
  const { selectedLanguage } = appStore.getState()
  const wanted = folded(genre)
  return (channels ?? []).filter(({ genres }) =>
    genres?.flat().some(({ l, t }) => l === selectedLanguage && t && folded(t) === wanted),
  )
}
