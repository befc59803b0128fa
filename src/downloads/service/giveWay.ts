import { needsNetwork } from '../../player/service/media/playingNow'

const LOOK_MS = 500

/** What plays comes before what downloads. */
export async function giveWay(signal: AbortSignal, onWait?: () => void): Promise<void> {
  while (needsNetwork() && !signal.aborted) {
    onWait?.()
    await new Promise(resolve => setTimeout(resolve, LOOK_MS))
  }
}
