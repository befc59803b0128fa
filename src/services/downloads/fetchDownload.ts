// Downloads a title with its subtitles and images.
import { getContentAdapter } from '../../base/app/items/contentAdapters'
import { getTypeConfig } from '../../base/app/items/contentTypes'
import { offlineImageName } from '../../base/app/items/offlineCopy'
import { getCorrectStoragePrefix } from '../../base/app/items/storagePrefix'
import { deviceStore } from '../../base/app/stores/deviceStore'
import { offlineFiles } from '../../base/host/offline/offlineFiles'
import type { ContentItem } from '../../base/schemas/contentItem'
import { getStreamToken } from '../audio/stream'
import type { AudioUnit } from '../audio/types'
import { lacksAccess } from '../commerce/entitlements'
import { backgroundReachabilityProbe } from '../content/connection/network'
import { getOnDemandUrl, type Streams } from '../player/addresses/platformStream'
import { refreshIpAddress } from '../player/addresses/streamToken'
import { contentProtectionOf } from '../player/engine/contentProtection'
import { buildContentTracks, type StreamTracks } from '../player/engine/sideLoadedTracks'
import type { StreamSource } from '../player/engine/streamSource'
import { configureFairPlay, drmSettings } from '../player/media/licences'
import { isExternalFilm } from '../player/titles/externalFilm'
import { streamWithoutAds } from '../player/titles/titleStream'
import type { PlayableUnit, VideoType } from '../player/titles/videoTitle'
import { isDownloadable } from './availability'
import { downloadKeyForItem } from './cachedItems'
import { getCollectionUnits, type DownloadableUnit as Unit } from './collectionUnits'
import { fetchFile, saveLargeFile } from './fetchFile'
import { readMetadata, writeMetadata } from './metadata'
import { profileSettingsOf } from './profileSettings'
import { type DownloadTask, taskKey } from './registry'
import { yieldToPlayback } from './yieldToPlayback'

const MAX_VIDEO_HEIGHT = 720
/** Prefix of the names of stored video and audio files. */
const MEDIA_PREFIX = 'media:'
/** In CSS pixels, by the kind of image. */
const IMAGE_WIDTHS: Readonly<Record<string, number>> = { background: 800 }
const DEFAULT_IMAGE_WIDTH = 480
/** The stored copy with this blur replaces all blurred versions of an image. */
const BACKDROP_BLUR = 30

export type FetchedDownload = Pick<DownloadTask, 'copy' | 'files'>

async function lookUp({ owner, id, parentId, type }: DownloadTask): Promise<{ collection: ContentItem; unit: Unit }> {
  const record = await readMetadata<ContentItem>({ owner, id: parentId ?? id })
  const collection = (await getContentAdapter(type).fetchDetails(parentId ?? id)) ?? record
  if (!collection) throw new Error('The title has no metadata')
  const unit = parentId
    ? (getCollectionUnits(collection).find(one => downloadKeyForItem(one) === id) ??
      (await readMetadata<Unit>({ owner, id })))
    : collection
  if (!unit || !isDownloadable(unit) || lacksAccess(collection)) throw new Error('The title cannot be downloaded')
  return { collection, unit }
}

function streamOf(type: string, collection: ContentItem, unit: Unit): Promise<StreamSource | undefined> {
  const { audioType } = getTypeConfig(type)
  if (audioType) return getStreamToken(audioType, { item: collection, subItem: unit as AudioUnit })
  return streamWithoutAds({ type: type as VideoType, item: collection, unit: unit as PlayableUnit })
}

type Progress = (fraction: number) => void

async function storeMedia(task: DownloadTask, stream: StreamSource, onProgress: Progress, signal: AbortSignal) {
  if (/mpegurl|dash/i.test(stream.type)) {
    const { storedStreams } = await import('../../base/host/offline/storedStreams')
    const protection = contentProtectionOf(stream.drm)
    let expires: number | undefined
    const address = await storedStreams.store({
      url: stream.url,
      type: stream.type,
      audio: profileSettingsOf(task.profiles[0]).audio,
      maxHeight: MAX_VIDEO_HEIGHT,
      ...(protection && { drm: drmSettings(protection), prepare: configureFairPlay }),
      yieldToPlayback: () => yieldToPlayback(signal),
      onLicence(until) {
        expires = until
      },
      signal,
      onProgress,
    })
    const copy = { address, type: 'application/x-offline-manifest', expires }
    return { copy, files: [], discard: () => storedStreams.remove(address) }
  }
  const address = `${MEDIA_PREFIX}${taskKey(task)}`
  const files = await saveLargeFile(address, stream.url, signal, onProgress)
  return { copy: { address, type: stream.type }, files, discard: () => offlineFiles.remove(files) }
}

/** Returns the names of the files that could be stored. */
async function storeFiles(addresses: ReadonlyMap<string, string>, signal: AbortSignal): Promise<string[]> {
  const names: string[] = []
  for (const [name, address] of addresses) {
    if (!offlineFiles.has(name)) {
      const file = await fetchFile(address, signal).catch(async error => {
        if (signal.aborted || !(await backgroundReachabilityProbe())) throw error
        // Retried once, as the network may have just reconnected.
        return fetchFile(address, signal).catch(() => undefined)
      })
      if (!file) continue
      await offlineFiles.saveFile(name, file)
    }
    names.push(name)
  }
  return names
}

function imagesOf({ images }: Pick<Unit, 'images'>, contentType: string, blur?: number): [string, string][] {
  return Object.entries(images ?? {}).flatMap(([kind, imageUrl]) => {
    if (!imageUrl || typeof imageUrl !== 'string') return []
    const width = IMAGE_WIDTHS[kind] ?? DEFAULT_IMAGE_WIDTH
    const address = getCorrectStoragePrefix({ imageUrl, contentType, width, blur })
    return [[offlineImageName(address), address]]
  })
}

const portraitsOf = ({ actors = [] }: { actors?: readonly { image?: unknown }[] | null }): [string, string][] =>
  (actors ?? []).flatMap(({ image }) => imagesOf({ images: { image } }, 'Actors'))

const subtitlesOf = ({ streams }: Unit, { external }: StreamSource): [string, string][] =>
  buildContentTracks(streams as StreamTracks, external)
    .filter(({ kind }) => kind !== 'metadata')
    .map(({ src }) => [src, src])

export async function fetchDownload(
  task: DownloadTask,
  onProgress: Progress,
  signal: AbortSignal,
): Promise<FetchedDownload> {
  const { owner, id, parentId, type } = task
  const { collection, unit } = await lookUp(task)
  const stream = await streamOf(type, collection, unit)
  const signedFor = deviceStore.getState().ipAddress
  // An external video service might just be down: a `TypeError` makes the queue retry.
  const isExternal = isExternalFilm(getOnDemandUrl(unit.streams as Streams))
  if (!stream) throw new (isExternal ? TypeError : Error)('The title has no stream URL')
  const collectionImages = [
    ...imagesOf(collection, type),
    ...imagesOf(collection, type, BACKDROP_BLUR),
    ...portraitsOf(collection),
  ]
  // For audio, the images of a unit are also shown blurred.
  const unitImages = [
    ...imagesOf(unit, type),
    ...(getTypeConfig(type).audioType ? imagesOf(unit, type, BACKDROP_BLUR) : []),
  ]
  const additionalFiles = new Map([...subtitlesOf(unit, stream), ...unitImages, ...collectionImages])
  // The small files come first: if one failed after the stream, the stream would have to be downloaded again.
  const files = await storeFiles(additionalFiles, signal)
  const {
    copy,
    files: mediaFiles,
    discard,
  } = await storeMedia(task, stream, onProgress, signal).catch(async error => {
    // The URL may have been signed for an earlier IP address: a `TypeError` makes the queue retry.
    throw !signal.aborted && (await refreshIpAddress(signedFor)) ? new TypeError('The IP address has changed') : error
  })
  try {
    await writeMetadata({ owner, id }, unit)
    if (parentId) await writeMetadata({ owner, id: parentId }, collection)
    if (signal.aborted) throw new Error('The download was cancelled')
    return { copy: { ...copy, external: stream.external }, files: [...files, ...mediaFiles] }
  } catch (error) {
    await discard().catch(() => {})
    throw error
  }
}
