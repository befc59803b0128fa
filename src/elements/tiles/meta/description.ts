/*
 * Picks the title and description to show for an item or programme in one language.
 * `useDescription` supplies the selected language to `getTitleAndDescription`, which can also be
 * called outside React. Programme types take both texts from the programme, series take the
 * description from a season, and other types use the item's own translations; the latter two fall
 * back to the tagline.
 */
import { useAppStore } from '../../../base/app/stores/appStore'
import { findByLanguage } from '../../../base/app/texts/findByLanguage'
import type { EpgProgram } from '../../../base/schemas/epg'
import { resolveWatchedSeasonIndex } from '../../../services/content/playback/watchingEntries'
import { watchingStatus } from '../../../services/profiles/lists/watchings'
import { PROGRAM_TYPES } from './metaTags'

type Translations = readonly { l?: string; t?: string }[] | null
type Texts = Pick<EpgProgram, 'n' | 'd'>
type Item = {
  _id: string
  name?: string
  translations?: Translations
  taglines?: Translations
  tagline?: unknown
  seasons?: readonly { translations?: Translations; episodes?: readonly { _id: string }[] }[]
  program?: Texts | null
}

type DescribedItem = {
  /** The name of a details page or of a content type. */
  type: string
  item?: Item | null
  program?: Texts | null
  seasonIndex?: number
}

const SERIES_TYPES = ['Seasons', 'Series']

export function getTitleAndDescription({ type, item, program, seasonIndex }: DescribedItem, language: string) {
  if (PROGRAM_TYPES.includes(type)) {
    // An explicit programme wins over the one stored in the item; without either, both texts are
    // empty.
    const shownProgram = program ?? item?.program
    return { title: shownProgram?.n ?? '', description: shownProgram?.d ?? '' }
  }
  if (!item) return { title: '', description: '' }

  const textOf = (texts: Translations | undefined) => findByLanguage(texts, language)?.t
  const title = item.name ?? ''
  const tagline = textOf(item.taglines) || (typeof item.tagline === 'string' ? item.tagline : '')
  if (!SERIES_TYPES.includes(type)) return { title, description: textOf(item.translations) || tagline }
  // Index 0 is a valid choice, hence `??`: only a missing index leads to the watched season.
  const texts = item.seasons?.[seasonIndex ?? watchedSeason(item)]?.translations
  // A season with text only in `Deutsch` still shows it in `English`, because its first
  // translation comes before the title's tagline.
  return { title, description: textOf(texts) || (texts?.[0]?.t ?? tagline) }
}

/**
 * The lookup is made under `Series`, even if the described type is `Seasons`.
 */
const watchedSeason = ({ _id, seasons }: Item) =>
  resolveWatchedSeasonIndex(watchingStatus({ _id, _contentType: 'Series' }), seasons)

export function useDescription(subject: DescribedItem): { title: string; description: string } {
  const language = useAppStore(state => state.selectedLanguage)
  return getTitleAndDescription(subject, language)
}
