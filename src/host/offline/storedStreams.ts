// HLS and DASH on the device, in the streaming library's own database. Builds that share an origin share it too, so each
// copy is marked with its build. This module and the library are loaded on first use.
import shaka from 'shaka-player/dist/shaka-player.compiled-es2021'
import { isMainAudio } from '../audioRoles'
import { withPlatformPrefix } from '../page'
import { isRetryableStatus } from './retryableStatus'

export type StreamDownloadRequest = {
  url: string
  /** The MIME type. */
  type: string
  /** A language code. The stream's own first choice stands in for one that it hasn't. */
  audio?: string
  /** The most lines of the picture. */
  maxHeight: number
  /** What the library has to know of a protected stream. */
  drm?: object
  /** Before the first request. */
  prepare?: (library: typeof shaka, player: shaka.Player) => void
  /** Before each piece. */
  yieldToPlayback?: () => Promise<void>
  signal: AbortSignal
  /** Learns until when the licence of a protected copy lets it play, in milliseconds. */
  onLicence?: (expires: number) => void
  /** From 0 to 1. */
  onProgress: (fraction: number) => void
}

type Track = shaka.extern.TrackList[number]

const BUILD = withPlatformPrefix('stream')
const RETRIES = { maxAttempts: 4, baseDelay: 500, timeout: 30_000 }
/** Several pieces share the line, and on a slow one each takes minutes: only silence counts. Ten minutes are bridged. */
const PIECE_RETRIES = {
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

const lines = ({ height }: Track) => height ?? 0

/** What tells the sounds of one language apart: there may also be a description for who can't see, or a commentary. */
const soundOf = ({ label, audioRoles, accessibilityPurpose }: Partial<Track> = {}) =>
  [label, audioRoles, accessibilityPurpose].join()

function plainSound(tracks: Track[]): string {
  const plain = tracks.filter(({ audioRoles, accessibilityPurpose }) =>
    isMainAudio({ roles: audioRoles ?? [], accessibilityPurpose }),
  )
  return soundOf(plain.find(({ primary }) => primary) ?? plain[0] ?? tracks[0])
}

/** One quality in one language, and all subtitles. */
export function chooseTracks(
  tracks: Track[],
  { audio, maxHeight }: Pick<StreamDownloadRequest, 'audio' | 'maxHeight'>,
): Track[] {
  const variants = tracks.filter(({ type }) => type === 'variant')
  const first = variants.find(({ primary }) => primary) ?? variants[0]
  const spoken =
    [inLanguage(variants, audio), inLanguage(variants, first?.language)].find(({ length }) => length > 0) ?? variants
  const sound = plainSound(spoken)
  const isPlain = (track: Track) => soundOf(track) === sound
  const bySize = [...spoken].sort(
    (one, other) =>
      lines(one) - lines(other) || Number(isPlain(one)) - Number(isPlain(other)) || one.bandwidth - other.bandwidth,
  )
  const best = bySize.filter(track => lines(track) <= maxHeight).at(-1) ?? bySize.find(isPlain)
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

/**
 * Frees what a closed page has left of a copy. The library forgets those pieces: until a copy is whole, nothing names
 * them. While another build is at work nothing is touched, as they may be its own.
 */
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
    const named = new Set(
      copies.flatMap(({ streams }) =>
        streams.flatMap(stream => stream.segments.flatMap(({ dataKey, initSegmentKey }) => [dataKey, initSegmentKey])),
      ),
    )
    const pieces = stores.objectStore(segments)
    const loose = (await finished(pieces.getAllKeys())).filter(key => !named.has(key as number))
    await Promise.all(loose.map(key => finished(pieces.delete(key))))
  } finally {
    database.close()
  }
}

/** The line, or a host that is out of order. */
function mayComeBack({ code, data }: shaka.util.Error): boolean {
  const { HTTP_ERROR, TIMEOUT, BAD_HTTP_STATUS } = shaka.util.Error.Code
  return code === HTTP_ERROR || code === TIMEOUT || (code === BAD_HTTP_STATUS && isRetryableStatus(data[1]))
}

/** Pieces come after what plays, and one that the host doesn't have isn't asked for again. */
function watchPieces(player: shaka.Player, giveWay: StreamDownloadRequest['yieldToPlayback']): void {
  const network = player.getNetworkingEngine()
  const { SEGMENT } = shaka.net.NetworkingEngine.RequestType
  network?.registerRequestFilter(async type => {
    if (type === SEGMENT) await giveWay?.()
  })
  network?.addEventListener('retry', event => {
    if (!mayComeBack((event as unknown as { error: shaka.util.Error }).error)) event.preventDefault()
  })
}

export const storedStreams = {
  /**
   * Gives the address of the copy. What is broken off or fails leaves nothing behind, unless the page is closed. A line
   * that breaks is a `TypeError`, as it is for `fetch`.
   */
  store: (order: StreamDownloadRequest): Promise<string> =>
    withStorage(async (storage, player) => {
      const { url, type, drm, prepare, signal, onProgress } = order
      prepare?.(shaka, player)
      storage.configure({
        ...(drm && { drm }),
        manifest: { retryParameters: RETRIES },
        streaming: { retryParameters: PIECE_RETRIES },
        offline: {
          // A protected copy plays only with a licence that lasts.
          usePersistentLicense: true,
          async trackSelectionCallback(tracks: Track[]) {
            watchPieces(player, order.yieldToPlayback)
            return chooseTracks(tracks, order)
          },
          progressCallback: (_: unknown, fraction: number) => onProgress(fraction),
        },
      })
      if (signal.aborted) throw new Error('Broken off')
      const storing = storage.store(url, { build: BUILD }, type)
      const stop = () => void storing.abort()
      signal.addEventListener('abort', stop)
      try {
        const { offlineUri, expiration } = await storing.promise
        if (!offlineUri) throw new Error('The copy has no address')
        if (Number.isFinite(expiration)) order.onLicence?.(expiration)
        return offlineUri
      } catch (error) {
        const known = error as shaka.util.Error | undefined
        // The library doesn't pass on why its database refuses to write: it has no room left.
        if (!known || known.code === shaka.util.Error.Code.STORAGE_LIMIT_REACHED)
          throw new DOMException('No room for the copy', 'QuotaExceededError')
        throw mayComeBack(known) ? new TypeError('The line broke') : error
      } finally {
        signal.removeEventListener('abort', stop)
      }
    }),

  /** The copies of this build. An unfinished one has been broken off. Many a licence is shorter once it has been used. */
  list: (): Promise<{ uri: string; isComplete: boolean; expires?: number }[]> =>
    withStorage(async storage =>
      (await storage.list()).flatMap(({ offlineUri, isIncomplete, expiration, appMetadata }) =>
        offlineUri && (appMetadata as { build?: string } | null)?.build === BUILD
          ? { uri: offlineUri, isComplete: !isIncomplete, ...(Number.isFinite(expiration) && { expires: expiration }) }
          : [],
      ),
    ),

  removeOrphanedSegments: removeOrphanedSegments,

  remove: (uri: string): Promise<void> => withStorage(storage => storage.remove(uri)),
}
