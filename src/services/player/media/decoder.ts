// Assigns the video decoder. Many televisions have only one, so a core that loads something takes it from the others,
// unless the new video is silent and another core is audible.

import { afterAppHidden } from '../../../base/host/appState'
import { capabilities } from '../../../base/host/capabilities'

type Core = {
  readonly isAudioService: boolean
  /** Whether the core is audible, or will be as soon as its source is loaded. */
  readonly willBeAudible: boolean
  /** Frees the decoder. The next `play` loads the source again, at its last position. */
  suspend(): void
}

const cores = new Set<Core>()

/** Takes the decoder for a core that is about to load something. Returns false if the core must not load it. */
export function acquireDecoder(core: Core): boolean {
  cores.add(core)
  const { maxVideos, isUsedByAudio } = capabilities().decoder
  const needsIt = ({ isAudioService }: Core) => maxVideos === 1 && (isUsedByAudio || !isAudioService)
  const others = needsIt(core) ? [...cores].filter(other => other !== core && needsIt(other)) : []
  if (!core.willBeAudible && others.some(({ willBeAudible }) => willBeAudible)) return false
  for (const other of others) other.suspend()
  return true
}

export const releaseDecoder = (core: Core): void => void cores.delete(core)

/** Whether music plays on a device whose decoder also serves audio. No preview may start there. */
export const isDecoderUsedByAudio = (): boolean =>
  capabilities().decoder.isUsedByAudio &&
  [...cores].some(({ isAudioService, willBeAudible }) => isAudioService && willBeAudible)

afterAppHidden(() => {
  if (capabilities().decoder.isLostInBackground) for (const core of cores) core.suspend()
})
