// Stops the audio without loading the audio service.
import { cancelPendingMiniPlayerPresses } from '../content/playback/miniPlayerPress'
import { audioStore, IDLE_AUDIO_STATE } from './audioStore'

let destroyService: (() => void) | undefined

export function registerDestroyPlayer(destroyPlayer: (() => void) | undefined): void {
  destroyService = destroyPlayer
}

export const audioPlayer = {
  /** Saves the progress, stops the audio and resets the audio service. */
  destroyPlayer(): void {
    // A pending press could start the audio again.
    cancelPendingMiniPlayerPresses()
    destroyService?.()
    audioStore.setState({ parentalUnlock: IDLE_AUDIO_STATE.parentalUnlock, gate: undefined })
  },
}
