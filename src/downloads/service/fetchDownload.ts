// Brings one download onto the device: its stream in one quality and language, its subtitles, what is known of it, and its
// pictures. Address, token and licence are looked up now, as those of the request may have expired.
import { getContentAdapter } from '../../app/items/contentAdapters'
import { getTypeConfig } from '../../app/items/contentTypes'
import { offlinePictureName } from '../../app/items/offlineCopy'
import { getCorrectStoragePrefix } from '../../app/items/storagePrefix'
import { deviceStore } from '../../app/stores/deviceStore'
import type { AudioUnit } from '../../audio/service/audioTypes'
import { getStreamToken } from '../../audio/service/stream'
import { mustBeBought } from '../../commerce/service/entitlements'
import { backgroundReachabilityProbe } from '../../content/connection/network'
import { offlineFiles } from '../../host/offline/offlineFiles'
import { getOnDemandUrl, type Streams } from '../../player/service/addresses/platformStream'
import { refreshIpAddress } from '../../player/service/addresses/streamToken'
import { contentProtectionOf } from '../../player/service/engine/contentProtection'
import { buildContentTracks, type StreamTracks } from '../../player/service/engine/sideLoadedTracks'
import type { StreamSource } from '../../player/service/engine/streamSource'
import { configureFairPlay, drmSettings } from '../../player/service/media/licences'
import { isExternalFilm } from '../../player/service/titles/externalFilm'
import { streamWithoutAds } from '../../player/service/titles/titleStream'
import type { PlayableUnit, VideoType } from '../../player/service/titles/videoTitle'
import type { ContentItem } from '../../schemas/contentItem'
import { isDownloadable } from './availability'
import { downloadKeyForItem } from './cachedItems'
import { getCollectionUnits, type DownloadableUnit as Part } from './collectionUnits'
import { fetchFile, saveLargeFile } from './fetchFile'
import { settingsOf } from './profileSettings'
import { readRecord, writeRecord } from './records'
import { type DownloadTask, taskKey } from './registry'
import { yieldToPlayback } from './yieldToPlayback'

const MOST_LINES = 720
/** How the names of kept films and sounds begin. */
const MEDIA = 'media:'
/** How large the pictures are kept: one copy serves every place. */
const PICTURE_WIDTHS: Readonly<Record<string, number>> = { background: 800 }
const PICTURE_WIDTH = 480
/** Behind the pages and players. */
const BACKDROP_BLUR = 30

export type FetchedDownload = Pick<DownloadTask, 'copy' | 'files'>

async function lookUp({ owner, id, parentId, type }: DownloadTask): Promise<{ whole: ContentItem; part: Part }> {
  const held = await readRecord<ContentItem>({ owner, id: parentId ?? id })
  const whole = (await getContentAdapter(type).fetchDetails(parentId ?? id)) ?? held
  if (!whole) throw new Error('Nothing is known of it')
  const part = parentId
    ? (getCollectionUnits(whole).find(one => downloadKeyForItem(one) === id) ?? (await readRecord<Part>({ owner, id })))
    : whole
  if (!part || !isDownloadable(part) || mustBeBought(whole)) throw new Error('It may not be downloaded')
  return { whole, part }
}

function streamOf(type: string, whole: ContentItem, part: Part): Promise<StreamSource | undefined> {
  const { audioType } = getTypeConfig(type)
  if (audioType) return getStreamToken(audioType, { item: whole, subItem: part as AudioUnit })
  return streamWithoutAds({ type: type as VideoType, item: whole, unit: part as PlayableUnit })
}

type Progress = (fraction: number) => void

async function storeMedia(task: DownloadTask, stream: StreamSource, onProgress: Progress, signal: AbortSignal) {
  if (/mpegurl|dash/i.test(stream.type)) {
    const { storedStreams } = await import('../../host/offline/storedStreams')
    const protection = contentProtectionOf(stream.drm)
    let expires: number | undefined
    const address = await storedStreams.store({
      url: stream.url,
      type: stream.type,
      audio: settingsOf(task.profiles[0]).audio,
      maxHeight: MOST_LINES,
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
  const address = `${MEDIA}${taskKey(task)}`
  const files = await saveLargeFile(address, stream.url, signal, onProgress)
  return { copy: { address, type: stream.type }, files, discard: () => offlineFiles.remove(files) }
}

/** Gives the names under which they are kept. What a host doesn't have or doesn't let us read is left out. */
async function storeFiles(addresses: ReadonlyMap<string, string>, signal: AbortSignal): Promise<string[]> {
  const names: string[] = []
  for (const [name, address] of addresses) {
    if (!offlineFiles.has(name)) {
      const file = await fetchFile(address, signal).catch(async error => {
        if (signal.aborted || !(await backgroundReachabilityProbe())) throw error
        // The line may only just have come back.
        return fetchFile(address, signal).catch(() => undefined)
      })
      if (!file) continue
      await offlineFiles.saveFile(name, file)
    }
    names.push(name)
  }
  return names
}

function picturesOf({ images }: Pick<Part, 'images'>, contentType: string, blur?: number): [string, string][] {
  return Object.entries(images ?? {}).flatMap(([kind, imageUrl]) => {
    if (!imageUrl || typeof imageUrl !== 'string') return []
    const width = PICTURE_WIDTHS[kind] ?? PICTURE_WIDTH
    const address = getCorrectStoragePrefix({ imageUrl, contentType, width, blur })
    return [[offlinePictureName(address), address]]
  })
}

const portraitsOf = ({ actors = [] }: { actors?: readonly { image?: unknown }[] | null }): [string, string][] =>
  (actors ?? []).flatMap(({ image }) => picturesOf({ images: { image } }, 'Actors'))

const textsOf = ({ streams }: Part, { external }: StreamSource): [string, string][] =>
  buildContentTracks(streams as StreamTracks, external)
    .filter(({ kind }) => kind !== 'metadata')
    .map(({ src }) => [src, src])

export async function fetchDownload(
  task: DownloadTask,
  onProgress: Progress,
  signal: AbortSignal,
): Promise<FetchedDownload> {
  const { owner, id, parentId, type } = task
  const { whole, part } = await lookUp(task)
  const stream = await streamOf(type, whole, part)
  const signedFor = deviceStore.getState().ipAddress
  // Another host may only be out of order that would know it.
  const isElsewhere = isExternalFilm(getOnDemandUrl(part.streams as Streams))
  if (!stream) throw new (isElsewhere ? TypeError : Error)('It has no address')
  const ofWhole = [...picturesOf(whole, type), ...picturesOf(whole, type, BACKDROP_BLUR), ...portraitsOf(whole)]
  // The audio player has the picture of what sounds behind it.
  const ofPart = [
    ...picturesOf(part, type),
    ...(getTypeConfig(type).audioType ? picturesOf(part, type, BACKDROP_BLUR) : []),
  ]
  const beside = new Map([...textsOf(part, stream), ...ofPart, ...ofWhole])
  // Before the stream: a line that breaks at the end would cost all of it.
  const files = await storeFiles(beside, signal)
  const {
    copy,
    files: pieces,
    discard,
  } = await storeMedia(task, stream, onProgress, signal).catch(async error => {
    // It may only be signed for an address that the device no longer has.
    throw !signal.aborted && (await refreshIpAddress(signedFor)) ? new TypeError('The line is another') : error
  })
  try {
    await writeRecord({ owner, id }, part)
    if (parentId) await writeRecord({ owner, id: parentId }, whole)
    if (signal.aborted) throw new Error('Broken off')
    return { copy: { ...copy, external: stream.external }, files: [...files, ...pieces] }
  } catch (error) {
    await discard().catch(() => {})
    throw error
  }
}
