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

/** Playback that is still this close to the end of a skipped segment has found nothing to play there. */
const SKIP_MARGIN_SECONDS = 0.5

/** `loadNext` resumes loading after an error. */
export function watchSegments(
  player: shaka.Player,
  video: HTMLVideoElement,
  loadNext: (error: shaka.util.Error) => void,
  signal: AbortSignal | undefined,
) {
  const segments = new Map<string, shaka.media.SegmentReference>()
  let lastSkip = { from: 0, to: Number.NEGATIVE_INFINITY }
  /** Where playback has stalled, not counting the segments that were skipped since. */
  const stalledAt = () =>
    Math.abs(video.currentTime - lastSkip.to) < SKIP_MARGIN_SECONDS ? lastSkip.from : video.currentTime

  const onRequest: shaka.extern.RequestFilter = (_, request, { segment, stream } = {}) => {
    const [address] = request.uris
    if (!segment || !address) return
    if (stream?.type === 'text') return allowEmptySubtitles(request, stream.mimeType)
    segments.delete(address)
    segments.set(address, segment)
    const [oldest] = segments.keys()
    if (oldest && segments.size > MAX_SEGMENTS) segments.delete(oldest)
  }
  player.addEventListener('loading', () => player.getNetworkingEngine()?.registerRequestFilter(onRequest))

  let skippedError: shaka.util.Error | undefined
  // Added before the library's own listener, which clears the buffer: loading that resumes after it would stop again.
  const onSeeking = () => {
    const error = skippedError
    skippedError = undefined
    if (error) loadNext(error)
  }
  video.addEventListener('seeking', onSeeking, { signal })

  return {
    /** The segment that the error is about, if the server lacks it and playback could continue after it. */
    missingSegment({ data: [address, status] }: shaka.util.Error): shaka.media.SegmentReference | undefined {
      return meaningOfStatus(status) === 'gone' && video.readyState > 0 ? segments.get(address) : undefined
    },
    /** Returns false if playback hasn't reached the segment, or if a live stream doesn't have the next one yet. */
    skip(segment: shaka.media.SegmentReference, error: shaka.util.Error): boolean {
      const target = segment.getEndTime() + ROUNDING_SECONDS
      if (segment.getStartTime() - video.currentTime > STALL_MARGIN_SECONDS) return false
      if (player.isLive() && target > player.seekRange().end) return false
      // Without this setting the library would request the missing segment again, in case the playlist's times are
      // inaccurate.
      player.configure('streaming.inaccurateManifestTolerance', 0)
      skippedError = error
      lastSkip = { from: stalledAt(), to: target }
      video.currentTime = target
      return true
    },
    /** Returns to the last picture if nothing was found after the missing segments. */
    undoSkip(): void {
      if (stalledAt() !== video.currentTime) video.currentTime = stalledAt()
    },
  }
}

/** Repeats a load that failed on a missing segment, which is marked as a gap in an HLS playlist. */
export async function retryWithGap(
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
