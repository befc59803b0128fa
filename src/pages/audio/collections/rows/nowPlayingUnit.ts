import { useAudioStore } from '../../../../services/audio/audioStore'
import type { AudioContentState } from '../../../../services/audio/types'

const resolveNowPlayingUnitId = (state: AudioContentState | undefined): string | undefined =>
  state?.queue?.current()?.id ?? state?.subItem?._id

export const useIsNowPlayingUnit = (id: string | undefined): boolean =>
  useAudioStore(({ contentState }) => Boolean(id) && resolveNowPlayingUnitId(contentState) === id)
