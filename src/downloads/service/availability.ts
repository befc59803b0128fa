// What may be downloaded, and where.
import { isPhone, isTablet, isTV, isWeb } from '../../app/device/platform'
import { mustBeBought } from '../../commerce/service/entitlements'
import type { ContentItem } from '../../schemas/contentItem'
import type { DownloadStatus } from './registry'

/** A film, an episode, a song: whatever carries a stream. */
export type MediaAsset = {
  _id?: string
  item_id?: unknown
  name?: string
  title?: string
  upsell?: unknown
  streams?: unknown
}
/** What it belongs to; a film is its own collection. */
export type MediaCollection = Pick<ContentItem, '_id'> & Partial<ContentItem>

type StreamFacts = { allow_downloads?: unknown; url?: string; video_url?: string }

/** A browser page keeps only what comes in pieces. */
const isManifest = ({ url = '', video_url }: StreamFacts) => /\.(m3u8|mpd)$/i.test((video_url || url).split('?')[0]!)

function isDownloadable({ streams, upsell }: Pick<MediaAsset, 'streams' | 'upsell'>): boolean {
  const facts = (streams ?? {}) as StreamFacts
  return facts.allow_downloads === true && !upsell && (!isWeb() || isManifest(facts))
}

export const getDownloadableItems = <Item extends Pick<MediaAsset, 'streams' | 'upsell'>>(
  items: readonly Item[] = [],
): Item[] => items.filter(isDownloadable)

export const hasDownloadableItems = (items: readonly Pick<MediaAsset, 'streams' | 'upsell'>[] = []): boolean =>
  items.some(isDownloadable)

type Season = { episodes?: readonly Pick<MediaAsset, 'streams' | 'upsell'>[] }

export const hasAnyDownloadableEpisode = (seasons: readonly Season[] = []): boolean =>
  seasons.some(({ episodes }) => hasDownloadableItems(episodes))

type Wanted = {
  mediaCollection: MediaCollection | null | undefined
  /** Not needed for a whole collection. */
  mediaAsset?: MediaAsset | null
  batchDownload?: boolean
  /** Counts where the collection doesn't name its own. */
  contentType?: string
  connected: boolean
}

export function isDownloadAvailable(wanted: Wanted): boolean {
  const { mediaCollection, mediaAsset, batchDownload, contentType, connected } = wanted
  if (!mediaCollection || !connected || isTV() || !(isPhone() || isTablet() || isWeb())) return false
  if (mustBeBought({ _contentType: contentType, ...mediaCollection })) return false
  return batchDownload || (mediaAsset ? isDownloadable(mediaAsset) : false)
}

export const isLocalDownloadAction = (status: DownloadStatus): boolean =>
  status === 'done' || status === 'loading' || status === 'queued'

/** What the units of a viewer's playlist are downloaded as, by the type of their title. */
export const PLAYLIST_ENTRY_DOWNLOAD_TYPE: Readonly<Record<string, string>> = {
  Movies: 'Movies',
  Series: 'Series',
  Courses: 'Courses',
  Shorts: 'Shorts',
  Podcasts: 'Podcasts',
  Albums: 'Music',
  Audiobooks: 'Audiobooks',
}

export const downloadableUnitRows = <Row extends { type: string; unit: object }>(rows: readonly Row[]): Row[] =>
  rows.filter(({ type, unit }) => type in PLAYLIST_ENTRY_DOWNLOAD_TYPE && isDownloadable(unit))
