// What the texts of a tile say.

import { formatDurationCompact, formatMinutes } from '../../app/items/duration'
import { getGenreLabel } from '../../app/items/genres'
import { dateText } from '../../app/texts/dateText'
import { inLanguage } from '../../app/texts/inLanguage'
import { seasonCount } from '../../app/texts/seasonCount'
import type { EpgProgram } from '../../schemas/epg'
import type { TileItem } from '../tileProps'
import { buildMetaLine } from './metaLine'

/** Channels and cameras: they have a number and a programme. */
export const isBroadcast = (item: TileItem): boolean => item._contentType === 'Channels' || item._contentType === 'Cams'

export const displayedTitle = (item: TileItem): string =>
  isBroadcast(item) && item.number != null ? `${item.number}. ${item.name ?? ''}` : (item.name ?? '')

export const programmeOf = (item: TileItem) =>
  isBroadcast(item) || item._contentType === 'Recordings' ? (item.program as EpgProgram | undefined) : undefined

type Times = Pick<EpgProgram, 's' | 'e'>

/** "Mon 20:00 - Mon 21:00" */
export const weekdayTimes = ({ s, e }: Times, clock: string) =>
  `${dateText(s, `ddd ${clock}`)} - ${dateText(e, `ddd ${clock}`)}`

/** "Mon 20:00 - 21:00" */
export const dayTimes = ({ s, e }: Times, clock: string) => `${dateText(s, `ddd ${clock}`)} - ${dateText(e, clock)}`

/** "March 2, 2026 20:00 - 21:00" */
export const dateTimes = ({ s, e }: Times, clock: string) => `${dateText(s, `LL ${clock}`)} - ${dateText(e, clock)}`

/** Each is empty where the item has no such line. */
export function secondaryLines(item: TileItem, language: string) {
  if (item._contentType === 'Verticals') {
    const meta = buildMetaLine([getGenreLabel(item.genres?.[0], language), formatDurationCompact(item.duration ?? '')])
    return { meta, seasons: '', translation: '', minutes: '' }
  }
  const seasons = item._contentType === 'Series' ? Number(item.total_seasons) : 0
  return {
    meta: '',
    seasons: seasons > 0 ? seasonCount(seasons) : '',
    // A recording has its channel's text, which says nothing of the programme.
    translation: item._contentType === 'Recordings' ? '' : (inLanguage(item.translations, language)?.t ?? ''),
    minutes: formatMinutes(item.duration ?? ''),
  }
}
