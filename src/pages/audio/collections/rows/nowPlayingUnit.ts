import { useAudioStore } from '../../../../services/audio/audioStore'
import type { AudioContentState } from '../../../../services/audio/types'

/** Identifies the playing or paused unit: by its queue entry if there is a queue, otherwise by its own id. */
const resolveNowPlayingUnitId = (state: AudioContentState | undefined): string | undefined =>
  state?.queue?.current()?.id ?? state?.subItem?._id

export const useIsNowPlayingUnit = (id: string | undefined): boolean =>
  useAudioStore(({ contentState }) => Boolean(id) && resolveNowPlayingUnitId(contentState) === id)
