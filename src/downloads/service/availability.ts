// What may be downloaded, and where.

import { isPersonalDevice, isWeb } from '../../app/device/platform'
import { isFeatureEnabled } from '../../app/operator/features'
import { mustBeBought } from '../../commerce/service/entitlements'
import { capabilities } from '../../host/capabilities'
import type { ContentItem } from '../../schemas/contentItem'
import { downloadKeyForItem } from './cachedItems'
import { getCollectionUnits } from './collectionUnits'
import { type DownloadStatus, findTask, profileDownloads } from './registry'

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

const isManifest = ({ url = '', video_url }: StreamFacts) => /\.(m3u8|mpd)$/i.test((video_url || url).split('?')[0]!)

/** A browser page keeps only what comes in pieces. */
const canKeep = (facts: StreamFacts) => (isManifest(facts) ? capabilities().keepsStreams : !isWeb())

export function isDownloadable({ streams, upsell }: Pick<MediaAsset, 'streams' | 'upsell'>): boolean {
  const facts = (streams ?? {}) as StreamFacts
  return isFeatureEnabled('downloads') && facts.allow_downloads === true && !upsell && canKeep(facts)
}

/** What the profile has on the device can be removed there, whatever the operator has changed since. */
const isHeld = (item: MediaAsset): boolean => findTask(downloadKeyForItem(item)) !== undefined

const hasDownloadActions = (item: MediaAsset): boolean => isDownloadable(item) || isHeld(item)

export const getDownloadableItems = <Item extends MediaAsset>(items: readonly Item[] = []): Item[] =>
  items.filter(hasDownloadActions)

export const hasDownloadableItems = (items: readonly MediaAsset[] = []): boolean => items.some(hasDownloadActions)

/** What the device has of a title that no longer lists it, like a soap that keeps its newest episodes: it takes room. */
export function delistedDownloads(title: MediaCollection): string[] {
  const listed = new Set(getCollectionUnits(title).map(downloadKeyForItem))
  if (listed.size === 0) return []
  return profileDownloads().flatMap(({ id, parentId }) => (parentId === title._id && !listed.has(id) ? id : []))
}

type Season = { episodes?: readonly MediaAsset[] }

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
  if (!mediaCollection) return false
  const units = batchDownload ? getCollectionUnits(mediaCollection) : mediaAsset ? [mediaAsset] : []
  if (units.some(isHeld) || (batchDownload && delistedDownloads(mediaCollection).length > 0)) return true
  if (!isFeatureEnabled('downloads') || !connected || !isPersonalDevice()) return false
  if (mustBeBought({ _contentType: contentType, ...mediaCollection })) return false
  return batchDownload || (mediaAsset ? isDownloadable(mediaAsset) : false)
}

export const isLocalDownloadAction = (status: DownloadStatus): boolean =>
  ['done', 'loading', 'queued', 'error'].includes(status)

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

export const downloadableUnitRows = <Row extends { type: string; unit: MediaAsset }>(rows: readonly Row[]): Row[] =>
  rows.filter(({ type, unit }) => type in PLAYLIST_ENTRY_DOWNLOAD_TYPE && hasDownloadActions(unit))
