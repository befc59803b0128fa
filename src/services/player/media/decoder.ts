// Assigns the video decoder on devices that have a single one.
import { afterAppHidden } from '../../../base/host/appState'
import { capabilities } from '../../../base/host/capabilities'
import type { MediaCore } from './MediaCore'
import { mediaCores } from './mediaCores'

/** Returns false if the core must not load anything now. */
export function acquireDecoder(core: MediaCore): boolean {
  const { maxVideos, isUsedByAudio } = capabilities().decoder
  const needsIt = ({ isAudioService }: MediaCore) => maxVideos === 1 && (isUsedByAudio || !isAudioService)
  const others = needsIt(core) ? [...mediaCores].filter(other => other !== core && needsIt(other)) : []
  if (!core.willBeAudible && others.some(({ willBeAudible }) => willBeAudible)) return false
  for (const other of others) other.suspend()
  return true
}

/** Whether the audio service plays, or is about to, on a device whose decoder also serves audio. */
export const isDecoderUsedByAudio = (): boolean =>
  capabilities().decoder.isUsedByAudio &&
  [...mediaCores].some(({ isAudioService, willBeAudible }) => isAudioService && willBeAudible)

afterAppHidden(() => {
  if (capabilities().decoder.isLostInBackground) for (const core of mediaCores) core.suspend()
})
