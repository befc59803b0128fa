// The rules behind the page of a viewer's playlist.
import { serviceTimeMs } from '../../app/clocks/serviceClock'
import { formatDurationCompact } from '../../app/items/duration'
import { getTranslation } from '../../app/texts/texts'
import { mustBeBought } from '../../commerce/service/entitlements'
import { resolvePlaylistImage } from '../../playlists/grid/artwork'
import type { HydratedPlaylistEntry, PlaylistUnitRow } from '../../playlists/service/hydration'
import { GROUP_ONLY_TYPES, type SaveTarget } from '../../playlists/service/playlistModel'

export const joinWithDots = (...parts: (string | undefined)[]): string => parts.filter(Boolean).join(' · ')

/** Of a content type, in the viewer's language. */
export const typeName = (type: string): string => getTranslation(type.toLowerCase())

const DAY_MS = 86_400_000

/** `updatedAt` in milliseconds; 0 when it never changed. */
export function relativeTimeLabel(updatedAt: number): string {
  if (!updatedAt) return ''
  return getTranslation(serviceTimeMs() - updatedAt < DAY_MS ? 'updated_today' : 'updated_days_ago')
}

/** What a row says below its title. */
export function metaLineOf(row: PlaylistUnitRow): string {
  const { type, metaScope, durationSec, progress, remainingSec } = row
  const left = remainingSec ?? (progress === undefined ? 0 : Math.max(0, durationSec * (1 - progress)))
  const remaining = formatDurationCompact(left)
  return joinWithDots(
    typeName(type),
    metaScope,
    remaining ? `${remaining} ${getTranslation('left')}` : formatDurationCompact(durationSec),
  )
}

/** When none was pressed: the first that nobody has to pay for, and shuffled any of those. */
export function pickFirstRow(rows: readonly PlaylistUnitRow[], isShuffled = false): PlaylistUnitRow | undefined {
  const playable = rows.filter(({ parent }) => !mustBeBought(parent))
  return playable[isShuffled ? Math.floor(Math.random() * playable.length) : 0] ?? rows[0]
}

function seasonNumberFor({ seasons }: PlaylistUnitRow['parent'], unitId: string) {
  return seasons?.find(({ episodes }) => episodes?.some(({ _id }) => _id === unitId))?.number ?? undefined
}

/** Units of a series or a course are saved with their season, or with the whole title, whose name `groupName` is. */
export function rowSaveTarget({ type, id, parent }: PlaylistUnitRow): { payload: SaveTarget; groupName?: string } {
  const title = { type, id: parent._id }
  if (!GROUP_ONLY_TYPES.includes(type)) return { payload: id === parent._id ? title : { ...title, subId: id } }
  const { name = '' } = parent
  const season = type === 'Series' ? seasonNumberFor(parent, id) : undefined
  if (season === undefined) return { payload: { ...title, all: true }, groupName: name }
  return { payload: { ...title, season }, groupName: `${name} S${season}`.trim() }
}

/** What goes with the row when it is removed. */
export function rowRemoveScopeName({ type, parent, sources }: PlaylistUnitRow): string | undefined {
  const groups = sources.filter(({ origin }) => origin === 'group')
  if (!GROUP_ONLY_TYPES.includes(type) || !parent.name || groups.length === 0) return undefined
  const seasons = new Set(groups.map(({ all, season }) => (all ? undefined : season)))
  const [season] = seasons
  return seasons.size === 1 && season != null ? `${parent.name} S${season}` : parent.name
}

/** Different covers, in the order of the entries. */
export function deriveCovers(
  entries: readonly HydratedPlaylistEntry[],
  most: number,
  { width, height }: { width: number; height: number },
): string[] {
  const sources = new Map(entries.map(({ imageSource, metaType }) => [imageSource, metaType]))
  return [...sources]
    .map(([source, type]) => resolvePlaylistImage(source, type, Math.round(width), Math.round(height)))
    .filter(Boolean)
    .slice(0, most)
}

type Scrolled = {
  offset: number
  collageHeight: number
  /** Where the pinned bar ends. */
  pinnedTop: number
  /** From here on it shows, fully after `fadeBand` more. */
  pinThreshold: number
  fadeBand: number
}

const share = (value: number) => Math.min(1, Math.max(0, value))

/** How a phone's page looks at a place of its scrolling: the collage moves at half the speed. */
export function parallaxFrame({ offset, collageHeight, pinnedTop, pinThreshold, fadeBand }: Scrolled) {
  const y = Math.max(0, offset)
  return {
    imageTranslateY: -y / 2,
    imageOpacity: share(1 - y / Math.max(1, collageHeight - pinnedTop)),
    pinnedOpacity: share((y - pinThreshold) / Math.max(1, fadeBand)),
  }
}
