// What a server doesn't have of a stream is passed over, once the picture has come to it.
import type shaka from 'shaka-player/dist/shaka-player.compiled-es2021'

const GONE = [404, 410]
/** Of the pieces that were asked for last, errors name only the address. */
const MOST_PIECES = 50
/** The picture stands still a little before the end of what is buffered. */
const NEAR_SECONDS = 1
/** The times of pieces are rounded. */
const SEAM_SECONDS = 0.1

/** `goOn` asks for what comes behind. */
export function skipMissingSegments(
  player: shaka.Player,
  video: HTMLVideoElement,
  standsStill: () => boolean,
  goOn: (error: shaka.util.Error) => void,
) {
  const pieces = new Map<string, shaka.media.SegmentReference>()
  let next: { piece: shaka.media.SegmentReference; error: shaka.util.Error } | undefined

  const notePiece: shaka.extern.RequestFilter = (_, { uris }, { segment, stream } = {}) => {
    const [address] = uris
    // The picture doesn't wait for subtitles.
    if (!segment || !address || stream?.type === 'text') return
    pieces.delete(address)
    pieces.set(address, segment)
    const [oldest] = pieces.keys()
    if (oldest && pieces.size > MOST_PIECES) pieces.delete(oldest)
  }

  let waiting: ReturnType<typeof setTimeout> | undefined
  function passOver(): void {
    clearTimeout(waiting)
    if (!next || !standsStill() || next.piece.getStartTime() - video.currentTime > NEAR_SECONDS) return
    const place = next.piece.getEndTime() + SEAM_SECONDS
    // Nobody gets ahead of a broadcast.
    const early = player.isLive() ? place - player.seekRange().end : 0
    if (early > 0) {
      waiting = setTimeout(passOver, 1000 * early)
      return
    }
    // The library would begin with the missing piece again, in case that the playlist is inexact.
    player.configure('streaming.inaccurateManifestTolerance', 0)
    video.currentTime = place
  }

  player.addEventListener('loading', () => player.getNetworkingEngine()?.registerRequestFilter(notePiece))
  player.addEventListener('unloading', () => {
    next = undefined
  })
  player.addEventListener('buffering', passOver)
  video.addEventListener('play', passOver)
  // Also by the viewer, to another place.
  video.addEventListener('seeking', () => {
    const passed = next
    next = undefined
    if (passed) goOn(passed.error)
  })

  /** Whether the error is about such a piece. Before there is a picture, nothing can be passed over. */
  return (error: shaka.util.Error): boolean => {
    const [address, status] = error.data
    const piece = GONE.includes(status) && video.readyState > 0 ? pieces.get(address) : undefined
    next = piece && { piece, error }
    passOver()
    return piece !== undefined
  }
}
