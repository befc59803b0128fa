// How pages without a player end the sound. Its machinery is loaded with the first sound, and until then there is nothing
// to stop.
import { cancelPendingMiniPlayerPresses } from '../../content/playback/miniPlayerPress'
import { audioStore, IDLE } from './audioStore'

let destroyRunning: (() => void) | undefined

export function registerDestroyPlayer(destroyPlayer: (() => void) | undefined): void {
  destroyRunning = destroyPlayer
}

export const audioPlayer = {
  /** Stores the progress, ends the sound and forgets everything. */
  destroyPlayer(): void {
    // Also while nothing plays yet: the press of one profile must not sound for the next.
    cancelPendingMiniPlayerPresses()
    destroyRunning?.()
    audioStore.setState({ opened: IDLE.opened, gate: undefined })
  },
}
