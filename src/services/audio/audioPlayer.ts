// Lets pages without a player stop the audio. The audio service itself is loaded on first playback, and until then
// there is nothing to stop.
import { cancelPendingMiniPlayerPresses } from '../content/playback/miniPlayerPress'
import { audioStore, IDLE_AUDIO_STATE } from './audioStore'

let destroyService: (() => void) | undefined

export function registerDestroyPlayer(destroyPlayer: (() => void) | undefined): void {
  destroyService = destroyPlayer
}

export const audioPlayer = {
  /** Saves the progress, stops the audio and resets the audio service. */
  destroyPlayer(): void {
    // A pending press would otherwise start playback for the next profile, even if nothing has played yet.
    cancelPendingMiniPlayerPresses()
    destroyService?.()
    audioStore.setState({ parentalUnlock: IDLE_AUDIO_STATE.parentalUnlock, gate: undefined })
  },
}
