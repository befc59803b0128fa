import { doesPlaybackNeedNetwork } from '../player/media/activeSources'

const POLL_MS = 500

/** Pauses a download while the player needs the network. */
export async function yieldToPlayback(signal: AbortSignal, onWait?: () => void): Promise<void> {
  while (doesPlaybackNeedNetwork() && !signal.aborted) {
    onWait?.()
    await new Promise(resolve => setTimeout(resolve, POLL_MS))
  }
}
