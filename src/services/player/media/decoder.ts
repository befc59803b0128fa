// Assigns the video decoder. Many televisions have only one, so a core that loads something takes it from the others,
// unless the new video is silent and another core is audible.
import { afterAppHidden } from '../../../base/host/appState'
import { capabilities } from '../../../base/host/capabilities'
import type { MediaCore } from './MediaCore'
import { mediaCores } from './mediaCores'

/** Takes the decoder for a core that is about to load something. Returns false if the core must not load it. */
export function acquireDecoder(core: MediaCore): boolean {
  const { maxVideos, isUsedByAudio } = capabilities().decoder
  const needsIt = ({ isAudioService }: MediaCore) => maxVideos === 1 && (isUsedByAudio || !isAudioService)
  const others = needsIt(core) ? [...mediaCores].filter(other => other !== core && needsIt(other)) : []
  if (!core.willBeAudible && others.some(({ willBeAudible }) => willBeAudible)) return false
  for (const other of others) other.suspend()
  return true
}

/** Whether music plays on a device whose decoder also serves audio. No preview may start there. */
export const isDecoderUsedByAudio = (): boolean =>
  capabilities().decoder.isUsedByAudio &&
  [...mediaCores].some(({ isAudioService, willBeAudible }) => isAudioService && willBeAudible)

afterAppHidden(() => {
  if (capabilities().decoder.isLostInBackground) for (const core of mediaCores) core.suspend()
})
