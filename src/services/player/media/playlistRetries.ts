// Delays the retries of a live playlist that fails.
import shaka from 'shaka-player/dist/shaka-player.compiled-es2021'
import { withJitter } from '../../../base/app/clocks/jitter'

/** The share of the buffer that may play before the next retry, unless `MIN_DELAY_MS` is longer. */
const MAX_BUFFER_SHARE = 1 / 3
/** The shortest delays before a retry, without jitter. */
const MIN_DELAY_MS = { playing: 400, stalled: 1500 }

export function bufferedMs({ buffered, currentTime }: HTMLVideoElement): number {
  return buffered.length > 0 ? 1000 * (buffered.end(buffered.length - 1) - currentTime) : 0
}

/** Call the returned function when an update of the playlist has failed. */
export function createPlaylistRetryDelay(
  player: shaka.Player,
  video: HTMLVideoElement,
  isStalled: () => boolean,
  attempts: number,
): () => void {
  const { MANIFEST } = shaka.net.NetworkingEngine.RequestType
  let delay: Promise<void> | undefined
  /** Ends the current delay, if there is one. */
  let endDelay: (() => void) | undefined
  const setAttempts = (count: number) => player.configure('manifest.retryParameters.maxAttempts', count)

  const isUpdate = (type: number, context?: shaka.extern.RequestContext) => type === MANIFEST && !context?.isPreload
  const network = player.getNetworkingEngine()
  network?.registerRequestFilter((type, _, context) => (isUpdate(type, context) ? delay : undefined))
  network?.registerResponseFilter((type, _, context) => {
    // A response during the delay is ignored: it belongs to another playlist, requested before the failure.
    if (!delay || endDelay || !isUpdate(type, context)) return
    delay = undefined
    setAttempts(attempts)
  })
  // Ends the delay, as the library can't unload a stream while one of its requests is delayed.
  player.addEventListener('unloading', () => {
    endDelay?.()
    delay = undefined
  })

  return () => {
    const ms = Math.max(MIN_DELAY_MS[isStalled() ? 'stalled' : 'playing'], bufferedMs(video) * MAX_BUFFER_SHARE)
    delay = new Promise(resolve => {
      const end = () => {
        if (endDelay === end) endDelay = undefined
        resolve()
      }
      endDelay = end
      setTimeout(end, withJitter(ms))
    })
    setAttempts(1)
  }
}
