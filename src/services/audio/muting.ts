// Mutes the audio by setting its volume to 0, and restores the volume.
import { audioCore } from './audioCore'

let audibleVolume = 1

/** Call this before the viewer changes the volume: `unmute` restores the latest one above 0. */
export function noteAudibleVolume(): void {
  audibleVolume = audioCore().handle.volume || audibleVolume
}

export function unmute(): void {
  audioCore().handle.volume ||= audibleVolume
}

export function toggleMute(): void {
  const { handle } = audioCore()
  noteAudibleVolume()
  handle.volume = handle.volume === 0 ? audibleVolume : 0
}
