// The few commands that pages without a player give the audio service. Its machinery is loaded with the first sound,
// and until then there is nothing to stop or to hide.
import { createContext, useContext } from 'react'
import { cancelPendingMiniPlayerPresses } from '../../content/playback/miniPlayerPress'
import { audioStore } from './audioStore'

type Commands = Record<'destroyPlayer' | 'softHide' | 'unHide', () => void>

let running: Commands | undefined

export function setRunningAudio(commands: Commands | undefined): void {
  running = commands
}

export const audioPlayer = {
  /** Stores the progress, ends the sound and forgets everything. */
  destroyPlayer(): void {
    // Also while nothing plays yet: the press of one profile must not sound for the next.
    cancelPendingMiniPlayerPresses()
    running?.destroyPlayer()
    audioStore.setState({ isParentalApproved: false, gate: undefined })
  },
  /** Pauses, and keeps the mini controls away until `unHide`. */
  softHide: (): void => running?.softHide(),
  unHide: (): void => running?.unHide(),
}

const AudioPlayerContext = createContext(audioPlayer)

export const useAudioPlayerContext = () => useContext(AudioPlayerContext)
