import { serviceTimeMs } from '../../../base/app/clocks/serviceClock'
import { formatDurationCompact } from '../../../base/app/items/duration'
import { getTranslation } from '../../../base/app/texts/texts'
import { resolvePlaylistImage } from '../../../elements/playlists/grid/artwork'
import { lacksAccess } from '../../../services/commerce/entitlements'
import type { HydratedPlaylistEntry, PlaylistUnitRow } from '../../../services/playlists/hydration'
import { GROUP_ONLY_TYPES, type SaveTarget } from '../../../services/playlists/model'

export const joinWithDots = (...parts: (string | undefined)[]): string => parts.filter(Boolean).join(' · ')

/** The name of a content type in the viewer's language. */
export const typeName = (type: string): string => getTranslation(type.toLowerCase())

const DAY_MS = 86_400_000

/** `updatedAt` is in milliseconds. */
export function relativeTimeLabel(updatedAt: number): string {
  if (!updatedAt) return ''
  return getTranslation(serviceTimeMs() - updatedAt < DAY_MS ? 'updated_today' : 'updated_days_ago')
}

/** The text below a row's title. */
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

/** Prefers rows that the viewer has access to. */
export function pickStartRow(rows: readonly PlaylistUnitRow[], isShuffled = false): PlaylistUnitRow | undefined {
  const playable = rows.filter(({ parent }) => !lacksAccess(parent))
  return playable[isShuffled ? Math.floor(Math.random() * playable.length) : 0] ?? rows[0]
}

function seasonNumberFor({ seasons }: PlaylistUnitRow['parent'], unitId: string) {
  return seasons?.find(({ episodes }) => episodes?.some(({ _id }) => _id === unitId))?.number ?? undefined
}

/** Units of `GROUP_ONLY_TYPES` are saved with their group: a season, a series or a course. */
export function rowSaveTarget({ type, id, parent }: PlaylistUnitRow): { payload: SaveTarget; groupName?: string } {
  const title = { type, id: parent._id }
  if (!GROUP_ONLY_TYPES.includes(type)) return { payload: id === parent._id ? title : { ...title, subId: id } }
  const { name = '' } = parent
  const season = type === 'Series' ? seasonNumberFor(parent, id) : undefined
  if (season === undefined) return { payload: { ...title, all: true }, groupName: name }
  return { payload: { ...title, season }, groupName: `${name} S${season}`.trim() }
}

/** The name of the group that is removed together with the row, if there is one. */
export function rowRemoveScopeName({ type, parent, sources }: PlaylistUnitRow): string | undefined {
  const groups = sources.filter(({ origin }) => origin === 'group')
  if (!GROUP_ONLY_TYPES.includes(type) || !parent.name || groups.length === 0) return undefined
  const seasons = new Set(groups.map(({ all, season }) => (all ? undefined : season)))
  const [season] = seasons
  return seasons.size === 1 && season != null ? `${parent.name} S${season}` : parent.name
}

/** Addresses of the different covers, in the order of the entries. */
export function deriveCovers(
  entries: readonly HydratedPlaylistEntry[],
  maxCount: number,
  { width, height }: { width: number; height: number },
): string[] {
  const sources = new Map(entries.map(({ imageSource, metaType }) => [imageSource, metaType]))
  return [...sources]
    .map(([source, type]) => resolvePlaylistImage(source, type, Math.round(width), Math.round(height)))
    .filter(Boolean)
    .slice(0, maxCount)
}

type ScrollState = {
  offset: number
  collageHeight: number
  /** The lower edge of the pinned bar. */
  pinnedTop: number
  /** The offset from which the pinned bar appears. */
  pinThreshold: number
  fadeBand: number
}

const clampToFraction = (value: number) => Math.min(1, Math.max(0, value))

/** The styles of a phone's page at a scroll offset: the collage moves at half the speed. */
export function parallaxFrame({ offset, collageHeight, pinnedTop, pinThreshold, fadeBand }: ScrollState) {
  const y = Math.max(0, offset)
  return {
    imageTranslateY: -y / 2,
    imageOpacity: clampToFraction(1 - y / Math.max(1, collageHeight - pinnedTop)),
    pinnedOpacity: clampToFraction((y - pinThreshold) / Math.max(1, fadeBand)),
  }
}
