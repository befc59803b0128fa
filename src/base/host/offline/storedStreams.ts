// Downloads HLS and DASH streams into the streaming library's own database, which is shared between the builds on one
// origin.
//
// This module must be imported dynamically, because it contains the library.
import shaka from 'shaka-player/dist/shaka-player.compiled-es2021'
import { isMainAudio } from '../audioRoles'
import { withPlatformPrefix } from '../page'
import { meaningOfStatus } from '../responseMeaning'
import '../mediaRequests'

export type StreamDownloadRequest = {
  url: string
  /** The MIME type. */
  type: string
  /** The code of the preferred language. */
  audio?: string
  /** In pixels. If all qualities are higher, the lowest one is stored. */
  maxHeight: number
  /** The library's DRM configuration for a protected stream. */
  drm?: object
  /** Called before the first request. */
  prepare?: (library: typeof shaka, player: shaka.Player) => void
  /** Once the tracks are chosen, each request for a segment calls this, and waits until the promise resolves. */
  yieldToPlayback?: () => Promise<void>
  signal: AbortSignal
  /** Called with the time at which the licence of a protected copy expires, in unix milliseconds. */
  onLicence?: (expires: number) => void
  /** From 0 to 1. */
  onProgress: (fraction: number) => void
}

type Track = shaka.extern.TrackList[number]

const BUILD = withPlatformPrefix('stream')
const RETRIES = { maxAttempts: 4, baseDelay: 500, timeout: 30_000 }
/** There is no timeout for a whole segment, because it may take minutes on a slow connection. */
const SEGMENT_RETRIES = {
  maxAttempts: 22,
  baseDelay: 3000,
  backoffFactor: 1.2,
  timeout: 0,
  stallTimeout: 30_000,
  connectionTimeout: 30_000,
}

shaka.polyfill.installAll()

const inLanguage = (tracks: Track[], code: string | undefined) =>
  tracks.filter(({ language }) => code && language.split('-')[0] === code.split('-')[0])

const heightOf = ({ height }: Track) => height ?? 0

/** Identifies one of the audio tracks in the same language: there may also be an audio description, or a commentary. */
const audioKeyOf = ({ label, audioRoles, accessibilityPurpose }: Partial<Track> = {}) =>
  [label, audioRoles, accessibilityPurpose].join()

function mainAudioKey(tracks: Track[]): string {
  const mainTracks = tracks.filter(({ audioRoles, accessibilityPurpose }) =>
    isMainAudio({ roles: audioRoles ?? [], accessibilityPurpose }),
  )
  return audioKeyOf(mainTracks.find(({ primary }) => primary) ?? mainTracks[0] ?? tracks[0])
}

/** Selects the tracks to download: one quality in one language, and all subtitles. */
export function chooseTracks(
  tracks: Track[],
  { audio, maxHeight }: Pick<StreamDownloadRequest, 'audio' | 'maxHeight'>,
): Track[] {
  const variants = tracks.filter(({ type }) => type === 'variant')
  const first = variants.find(({ primary }) => primary) ?? variants[0]
  const inLanguageOfCopy =
    [inLanguage(variants, audio), inLanguage(variants, first?.language)].find(({ length }) => length > 0) ?? variants
  const mainKey = mainAudioKey(inLanguageOfCopy)
  const isMain = (track: Track) => audioKeyOf(track) === mainKey
  const bySize = [...inLanguageOfCopy].sort(
    (one, other) =>
      heightOf(one) - heightOf(other) || Number(isMain(one)) - Number(isMain(other)) || one.bandwidth - other.bandwidth,
  )
  const best = bySize.filter(track => heightOf(track) <= maxHeight).at(-1) ?? bySize.find(isMain)
  return [...(best ? [best] : []), ...tracks.filter(({ type }) => type === 'text')]
}

async function withStorage<Result>(
  work: (storage: shaka.offline.Storage, player: shaka.Player) => Promise<Result>,
): Promise<Result> {
  const player = new shaka.Player()
  const storage = new shaka.offline.Storage(player)
  try {
    return await work(storage, player)
  } finally {
    await storage.destroy().catch(() => {})
    await player.destroy().catch(() => {})
  }
}

type StoredManifest = { streams: { segments: { dataKey: number; initSegmentKey?: number | null }[] }[] }

const finished = <Result>(request: IDBRequest<Result>) =>
  new Promise<Result>((resolve, reject) => {
    request.onsuccess = () => resolve(request.result)
    request.onerror = () => reject(request.error)
  })

/** Deletes segments to which no manifest refers, unless there is an incomplete copy, to which they may belong. */
async function removeOrphanedSegments(): Promise<void> {
  const database = await finished(indexedDB.open('shaka_offline_db'))
  try {
    const [manifests, segments] = ['manifest', 'segment'].map(kind =>
      [...database.objectStoreNames].filter(name => name.startsWith(`${kind}-v`)).at(-1),
    )
    if (!manifests || !segments) return
    const stores = database.transaction([manifests, segments], 'readwrite')
    const copies = await finished<(StoredManifest & { isIncomplete?: boolean })[]>(
      stores.objectStore(manifests).getAll(),
    )
    if (copies.some(({ isIncomplete }) => isIncomplete)) return
    const usedKeys = new Set(
      copies.flatMap(({ streams }) =>
        streams.flatMap(stream => stream.segments.flatMap(({ dataKey, initSegmentKey }) => [dataKey, initSegmentKey])),
      ),
    )
    const segmentStore = stores.objectStore(segments)
    const orphaned = (await finished(segmentStore.getAllKeys())).filter(key => !usedKeys.has(key as number))
    await Promise.all(orphaned.map(key => finished(segmentStore.delete(key))))
  } finally {
    database.close()
  }
}

/** Whether a retry may succeed: the connection was lost, or the server is failing. */
function isRetryable({ code, data }: shaka.util.Error): boolean {
  const { HTTP_ERROR, TIMEOUT, BAD_HTTP_STATUS } = shaka.util.Error.Code
  return code === HTTP_ERROR || code === TIMEOUT || (code === BAD_HTTP_STATUS && meaningOfStatus(data[1]) === 'outage')
}

/** Makes segment requests wait for `yieldToPlayback`, and stops retries that can't succeed. */
function controlSegmentRequests(player: shaka.Player, yieldToPlayback: StreamDownloadRequest['yieldToPlayback']): void {
  const network = player.getNetworkingEngine()
  const { SEGMENT } = shaka.net.NetworkingEngine.RequestType
  network?.registerRequestFilter(async type => {
    if (type === SEGMENT) await yieldToPlayback?.()
  })
  network?.addEventListener('retry', event => {
    if (!isRetryable((event as unknown as { error: shaka.util.Error }).error)) event.preventDefault()
  })
}

export const storedStreams = {
  /** Rejects with a `TypeError` if a retry may succeed, as `fetch` does for a lost connection. */
  store: (request: StreamDownloadRequest): Promise<string> =>
    withStorage(async (storage, player) => {
      const { url, type, drm, prepare, signal, onProgress } = request
      prepare?.(shaka, player)
      storage.configure({
        // The library warns about the parameters of the player's own default factory, unless it is reset here.
        textDisplayFactory: undefined,
        ...(drm && { drm }),
        manifest: { retryParameters: RETRIES },
        streaming: { retryParameters: SEGMENT_RETRIES },
        offline: {
          // A protected copy needs a persistent licence to be played offline.
          usePersistentLicense: true,
          async trackSelectionCallback(tracks: Track[]) {
            controlSegmentRequests(player, request.yieldToPlayback)
            return chooseTracks(tracks, request)
          },
          progressCallback: (_: unknown, fraction: number) => onProgress(fraction),
        },
      })
      if (signal.aborted) throw new Error('The download was cancelled')
      const storing = storage.store(url, { build: BUILD }, type)
      const stop = () => void storing.abort()
      signal.addEventListener('abort', stop)
      try {
        const { offlineUri, expiration } = await storing.promise
        if (!offlineUri) throw new Error('The stored stream has no URI')
        if (Number.isFinite(expiration)) request.onLicence?.(expiration)
        return offlineUri
      } catch (error) {
        const shakaError = error as shaka.util.Error | undefined
        // A failure without an error counts as a lack of space: the library gives no reason when its database refuses
        // to write.
        if (!shakaError || shakaError.code === shaka.util.Error.Code.STORAGE_LIMIT_REACHED)
          throw new DOMException('Not enough storage for the stream', 'QuotaExceededError')
        throw isRetryable(shakaError) ? new TypeError('The connection was lost') : error
      } finally {
        signal.removeEventListener('abort', stop)
      }
    }),

  /** The copies of this build. `expires`, in unix milliseconds, may change with the first playback. */
  list: (): Promise<{ uri: string; isComplete: boolean; expires?: number }[]> =>
    withStorage(async storage =>
      (await storage.list()).flatMap(({ offlineUri, isIncomplete, expiration, appMetadata }) =>
        offlineUri && (appMetadata as { build?: string } | null)?.build === BUILD
          ? { uri: offlineUri, isComplete: !isIncomplete, ...(Number.isFinite(expiration) && { expires: expiration }) }
          : [],
      ),
    ),

  removeOrphanedSegments,

  remove: (uri: string): Promise<void> => withStorage(storage => storage.remove(uri)),
}
