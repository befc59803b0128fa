import { audioStore, useAudioStore } from '../../../services/audio/audioStore'
import { setPlaybackRate } from '../../../services/audio/transport'

const SPEEDS = [1, 1.25, 1.5, 1.75, 2]

export const useAudioPlaybackSpeed = (): number => useAudioStore(state => state.desiredPlaybackRate)

/** Selects the next faster speed; after the fastest one, the normal speed. */
export function changeSpeed(): void {
  const index = Math.max(0, SPEEDS.indexOf(audioStore.getState().desiredPlaybackRate))
  setPlaybackRate(SPEEDS[index + 1] ?? 1)
}
