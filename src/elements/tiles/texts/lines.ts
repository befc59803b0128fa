import { formatDurationCompact, formatMinutes } from '../../../base/app/items/duration'
import { getGenreLabel } from '../../../base/app/items/genres'
import { findByLanguage } from '../../../base/app/texts/findByLanguage'
import { formatSeasonCount } from '../../../base/app/texts/formatSeasonCount'
import { formatUnixDate } from '../../../base/app/texts/formatUnixDate'
import type { EpgProgram } from '../../../base/schemas/epg'
import type { TileItem } from '../props'
import { buildMetaLine } from './metaLine'

export const isChannelOrCam = (item: TileItem): boolean =>
  item._contentType === 'Channels' || item._contentType === 'Cams'

export const displayedTitle = (item: TileItem): string =>
  isChannelOrCam(item) && item.number != null ? `${item.number}. ${item.name ?? ''}` : (item.name ?? '')

export const programOf = (item: TileItem) =>
  isChannelOrCam(item) || item._contentType === 'Recordings' ? (item.program as EpgProgram | undefined) : undefined

type Times = Pick<EpgProgram, 's' | 'e'>

/** "Mon 20:00 - Mon 21:00" */
export const timeRangeWithBothWeekdays = ({ s, e }: Times, clock: string) =>
  `${formatUnixDate(s, `ddd ${clock}`)} - ${formatUnixDate(e, `ddd ${clock}`)}`

/** "Mon 20:00 - 21:00" */
export const timeRangeWithWeekday = ({ s, e }: Times, clock: string) =>
  `${formatUnixDate(s, `ddd ${clock}`)} - ${formatUnixDate(e, clock)}`

/** "March 2, 2026 20:00 - 21:00" */
export const timeRangeWithDate = ({ s, e }: Times, clock: string) =>
  `${formatUnixDate(s, `LL ${clock}`)} - ${formatUnixDate(e, clock)}`

/** The texts below the title. */
export function secondaryLines(item: TileItem, language: string) {
  if (item._contentType === 'Verticals') {
    const meta = buildMetaLine([getGenreLabel(item.genres?.[0], language), formatDurationCompact(item.duration ?? '')])
    return { meta, seasons: '', translation: '', minutes: '' }
  }
  const seasons = item._contentType === 'Series' ? Number(item.total_seasons) : 0
  return {
    meta: '',
    seasons: seasons > 0 ? formatSeasonCount(seasons) : '',
    // For a recording, the description is left out: it is that of the channel, and says nothing about the programme.
    translation: item._contentType === 'Recordings' ? '' : (findByLanguage(item.translations, language)?.t ?? ''),
    minutes: formatMinutes(item.duration ?? ''),
  }
}
