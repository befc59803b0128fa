// Who has the decoder. Many televisions have one, and what is loaded beside its owner stands still or fails. So whatever
// is loaded takes it from the others, but what is silent never takes it from what is heard.

import { afterAppHidden } from '../../../host/appState'
import { capabilities } from '../../../host/capabilities'

type Core = {
  readonly isAudioService: boolean
  /** Or will be, as soon as it is loaded. */
  readonly isHeard: boolean
  /** Whoever plays it afterwards loads it again, where it stood. */
  letGo(): void
}

const cores = new Set<Core>()

/** Before it loads anything. False: it has to stay as it is. */
export function acquireDecoder(core: Core): boolean {
  cores.add(core)
  const { films, servesSound } = capabilities().decoder
  const needsIt = ({ isAudioService }: Core) => films === 1 && (servesSound || !isAudioService)
  const others = needsIt(core) ? [...cores].filter(other => other !== core && needsIt(other)) : []
  if (!core.isHeard && others.some(({ isHeard }) => isHeard)) return false
  for (const other of others) other.letGo()
  return true
}

export const releaseDecoder = (core: Core): void => void cores.delete(core)

/** Where sound takes it too, no preview begins beside music that plays. */
export const isDecoderUsedByAudio = (): boolean =>
  capabilities().decoder.servesSound && [...cores].some(({ isAudioService, isHeard }) => isAudioService && isHeard)

afterAppHidden(() => {
  if (capabilities().decoder.isLostInBackground) for (const core of cores) core.letGo()
})
