// Continues playback when the server lacks a segment.
import shaka from 'shaka-player/dist/shaka-player.compiled-es2021'
import { meaningOfStatus } from '../../../base/host/responseMeaning'

/** How many requested segments are remembered. */
const MAX_SEGMENTS = 50
/** Playback that has stalled this close to a missing segment has reached it. */
const STALL_MARGIN_SECONDS = 1
/** Playback continues this long after the end of a missing segment. */
const ROUNDING_SECONDS = 0.1

/** Subtitle files without text, by MIME type. The MP4 file is an empty `mdat` box. */
const EMPTY_SUBTITLES: Record<string, string> = {
  'text/vtt': 'data:,WEBVTT',
  'application/mp4': 'data:;base64,AAAACG1kYXQ=',
}
/** A request for subtitles that gets no response within this time is retried. */
const SUBTITLES_TIMEOUT_MS = 3000

/** Adds an empty file as the last address, because the library drops all subtitles after a missing file. */
function allowEmptySubtitles(request: shaka.extern.Request, mimeType: string): void {
  // The first attempt has already set the addresses.
  if (request.attempt > 0) return
  request.uris = [request.uris[0]!, request.uris.at(-1)!, EMPTY_SUBTITLES[mimeType] ?? 'data:,']
  request.retryParameters.connectionTimeout = SUBTITLES_TIMEOUT_MS
}

/** `loadNext` resumes loading after an error. */
export function skipMissingSegments(
  player: shaka.Player,
  video: HTMLVideoElement,
  isStalled: () => boolean,
  loadNext: (error: shaka.util.Error) => void,
  signal: AbortSignal | undefined,
) {
  const segments = new Map<string, shaka.media.SegmentReference>()
  let missing: { segment: shaka.media.SegmentReference; error: shaka.util.Error } | undefined

  const onRequest: shaka.extern.RequestFilter = (_, request, { segment, stream } = {}) => {
    const [address] = request.uris
    if (!segment || !address) return
    if (stream?.type === 'text') return allowEmptySubtitles(request, stream.mimeType)
    segments.delete(address)
    segments.set(address, segment)
    const [oldest] = segments.keys()
    if (oldest && segments.size > MAX_SEGMENTS) segments.delete(oldest)
  }

  let timer: ReturnType<typeof setTimeout> | undefined
  function skipMissing(): void {
    clearTimeout(timer)
    if (!missing || !isStalled() || missing.segment.getStartTime() - video.currentTime > STALL_MARGIN_SECONDS) return
    const target = missing.segment.getEndTime() + ROUNDING_SECONDS
    // On a live stream, the end of the missing segment may still be ahead of the live edge.
    const secondsToWait = player.isLive() ? target - player.seekRange().end : 0
    if (secondsToWait > 0) {
      timer = setTimeout(skipMissing, 1000 * secondsToWait)
      return
    }
    // Without this setting the library would request the missing segment again, in case the playlist's times are
    // inaccurate.
    player.configure('streaming.inaccurateManifestTolerance', 0)
    video.currentTime = target
  }

  player.addEventListener('loading', () => player.getNetworkingEngine()?.registerRequestFilter(onRequest))
  player.addEventListener('unloading', () => {
    missing = undefined
  })
  player.addEventListener('buffering', skipMissing)
  video.addEventListener('play', skipMissing, { signal })
  // Resumes loading, which the library stopped at the missing segment.
  const onSeeking = () => {
    const skipped = missing
    missing = undefined
    if (skipped) loadNext(skipped.error)
  }
  video.addEventListener('seeking', onSeeking, { signal })

  /** Returns whether the error is about a missing segment that can be skipped. */
  return (error: shaka.util.Error): boolean => {
    const [address, status] = error.data
    const segment = meaningOfStatus(status) === 'gone' && video.readyState > 0 ? segments.get(address) : undefined
    missing = segment && { segment, error }
    skipMissing()
    return segment !== undefined
  }
}

/** Repeats a load that failed on a missing segment, which is marked as a gap in an HLS playlist. */
export async function loadWithGap(
  player: shaka.Player,
  error: shaka.util.Error,
  load: () => Promise<void>,
): Promise<void> {
  const { MANIFEST, SEGMENT } = shaka.net.NetworkingEngine.RequestType
  const [address, status, , , requestType] = error.data ?? []
  const isMissing = error.code === shaka.util.Error.Code.BAD_HTTP_STATUS && meaningOfStatus(status) === 'gone'
  if (!isMissing || requestType !== SEGMENT) throw error

  const markGap: shaka.extern.ResponseFilter = (type, response) => {
    if (type !== MANIFEST) return
    const { fromUTF8, toUTF8 } = shaka.util.StringUtils
    const lines = fromUTF8(response.data).split(/\r?\n/)
    const index = lines.findIndex(line => /^[^#\s]/.test(line) && new URL(line, response.uri).href === address)
    if (index < 0) return
    lines.splice(index, 0, '#EXT-X-GAP')
    response.data = toUTF8(lines.join('\n'))
  }
  const network = player.getNetworkingEngine()
  network?.registerResponseFilter(markGap)
  await load().finally(() => network?.unregisterResponseFilter(markGap))
}
