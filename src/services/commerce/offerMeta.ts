// Builds a line of details about a title.
import { getGenreLabel } from '../../base/app/items/genres'
import { formatSeasonCount } from '../../base/app/texts/formatSeasonCount'
import { getTranslation } from '../../base/app/texts/texts'
import type { ContentItem } from '../../base/schemas/contentItem'

type Detail = string | number | false | null | undefined

function runtimeOf(runtime: string | number | undefined): Detail {
  const minutes = Number(runtime)
  if (!Number.isFinite(minutes) || minutes <= 0) return runtime
  const [hours, rest] = [Math.floor(minutes / 60), minutes % 60]
  return [hours > 0 && `${hours}h`, rest > 0 && `${rest}m`].filter(Boolean).join(' ')
}

const seasonsOf = (count: unknown): Detail => typeof count === 'number' && count > 0 && formatSeasonCount(count)

function detailsOf(item: ContentItem, genres: string): Detail[] {
  switch (item._contentType) {
    case 'Movies':
      return [/\d{4}/.exec(String(item.released))?.[0], genres, runtimeOf(item.runtime)]
    case 'Series':
      return [item.seasons?.[0]?.released, genres, seasonsOf(item.total_seasons)]
    case 'Channels':
      return [typeof item.number === 'number' && `${getTranslation('channel_abbreviated')} ${item.number}`, genres]
    case 'Albums':
      return [item.artist, genres]
    case 'Courses':
      return [typeof item.released === 'number' && item.released, genres]
    case 'Shorts':
      return [item.duration, genres]
    default:
      return [genres]
  }
}

/** "2019 · Drama, Crime · 1h 35m" */
export function buildPPVMeta(item: ContentItem, language: string): string {
  const genres = (item.genres ?? []).map(genre => getGenreLabel(genre, language)).filter(Boolean)
  return detailsOf(item, genres.slice(0, 2).join(', ')).filter(Boolean).join(' · ')
}
