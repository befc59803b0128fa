// Decides what can be downloaded.

import { isPersonalDevice, isWeb } from '../../base/app/device/platform'
import { isFeatureEnabled } from '../../base/app/operator/features'
import { capabilities } from '../../base/host/capabilities'
import type { ContentItem } from '../../base/schemas/contentItem'
import { lacksAccess } from '../commerce/entitlements'
import { downloadKeyForItem } from './cachedItems'
import { getCollectionUnits } from './collectionUnits'
import { type DownloadStatus, findProfileDownload, profileDownloads } from './registry'

/** Something with a stream of its own, such as a film or a song. */
export type MediaAsset = {
  _id?: string
  item_id?: unknown
  name?: string
  title?: string
  upsell?: unknown
  streams?: unknown
}
/** The title that an asset belongs to. A film is its own collection. */
export type MediaCollection = Pick<ContentItem, '_id'> & Partial<ContentItem>

type StreamFacts = { allow_downloads?: unknown; url?: string; video_url?: string }

const isManifest = ({ url = '', video_url }: StreamFacts) => /\.(m3u8|mpd)$/i.test((video_url || url).split('?')[0]!)

/** On the web, plain files can't be downloaded. */
const canStore = (facts: StreamFacts) => (isManifest(facts) ? capabilities().canDownloadStreams : !isWeb())

export function isDownloadable({ streams, upsell }: Pick<MediaAsset, 'streams' | 'upsell'>): boolean {
  const facts = (streams ?? {}) as StreamFacts
  return isFeatureEnabled('downloads') && facts.allow_downloads === true && !upsell && canStore(facts)
}

/** Whether the profile has a download of the item, finished or not. */
const hasDownload = (item: MediaAsset): boolean => findProfileDownload(downloadKeyForItem(item)) !== undefined

const hasDownloadActions = (item: MediaAsset): boolean => isDownloadable(item) || hasDownload(item)

export const getDownloadableItems = <Item extends MediaAsset>(items: readonly Item[] = []): Item[] =>
  items.filter(hasDownloadActions)

export const hasDownloadableItems = (items: readonly MediaAsset[] = []): boolean => items.some(hasDownloadActions)

/** Downloads that their title no longer lists, for example old episodes of a daily soap. */
export function delistedDownloads(title: MediaCollection): string[] {
  const listed = new Set(getCollectionUnits(title).map(downloadKeyForItem))
  if (listed.size === 0) return []
  return profileDownloads().flatMap(({ id, parentId }) => (parentId === title._id && !listed.has(id) ? id : []))
}

type Season = { episodes?: readonly MediaAsset[] }

export const hasAnyDownloadableEpisode = (seasons: readonly Season[] = []): boolean =>
  seasons.some(({ episodes }) => hasDownloadableItems(episodes))

type DownloadSubject = {
  mediaCollection: MediaCollection | null | undefined
  /** Not needed with `batchDownload`. */
  mediaAsset?: MediaAsset | null
  batchDownload?: boolean
  /** Used if the collection has no `_contentType`. */
  contentType?: string
  connected: boolean
}

export function isDownloadAvailable(subject: DownloadSubject): boolean {
  const { mediaCollection, mediaAsset, batchDownload, contentType, connected } = subject
  if (!mediaCollection) return false
  const units = batchDownload ? getCollectionUnits(mediaCollection) : mediaAsset ? [mediaAsset] : []
  if (units.some(hasDownload) || (batchDownload && delistedDownloads(mediaCollection).length > 0)) return true
  if (!isFeatureEnabled('downloads') || !connected || !isPersonalDevice()) return false
  if (lacksAccess({ _contentType: contentType, ...mediaCollection })) return false
  return batchDownload || (mediaAsset ? isDownloadable(mediaAsset) : false)
}

export const isLocalDownloadAction = (status: DownloadStatus): boolean =>
  ['done', 'loading', 'queued', 'error'].includes(status)

/** The content type for downloads from a viewer's playlist, by the type of the title. */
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
