import dayjs from 'dayjs'
import { findTranslation } from '../../../base/app/items/itemNames'
import { getTranslation } from '../../../base/app/texts/texts'
import {
  isBroadcastType,
  type PlayableUnit,
  programSpanOf,
  type VideoTitle,
} from '../../../services/player/titles/videoTitle'

type Numbered = { name?: string; number?: unknown }

export const channelLine = ({ number, name = '' }: Numbered): string => (number ? `${number}. ${name}` : name)

export const episodeLine = (season: Numbered | undefined, { number, name = '' }: Numbered, separator = ' '): string =>
  season?.number != null && number != null ? `S${season.number} E${number}${separator}${name}` : name

export const descriptionOf = (unit: Pick<PlayableUnit, 'translations'> | null | undefined): string =>
  findTranslation(unit?.translations) ?? ''

/** `pattern`: the viewer's time format, with or without the day. */
export function airtimeLine(program: VideoTitle['program'], pattern: string): string {
  const span = programSpanOf(program)
  return span ? [span.start, span.end].map(time => dayjs.unix(time).format(pattern)).join(' - ') : ''
}

/** `above`: an additional text, such as the name of the series or the channel. */
export function titleTexts({ type, item, unit, child, season, program, isTrailer }: VideoTitle, clock: string) {
  if (isBroadcastType(type)) {
    if (!program) return { above: '', name: channelLine(item), description: '' }
    const airtime = airtimeLine(program, type === 'Channels' ? clock : `ddd ${clock}`)
    return { above: `${channelLine(item)}  ·  ${airtime}`, name: program.n ?? '', description: program.d ?? '' }
  }
  const above = isTrailer ? getTranslation('trailer') : child ? (item.name ?? '') : ''
  return { above, name: episodeLine(season, unit), description: descriptionOf(unit) }
}
