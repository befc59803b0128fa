import { useAudioStore } from '../../service/audioStore'
import type { AudioContentState } from '../../service/audioTypes'

/** What sounds, or would if it weren't paused: its entry in the queue, else the song, episode or chapter itself. */
const resolveNowPlayingUnitId = (state: AudioContentState | undefined): string | undefined =>
  state?.queue?.current()?.id ?? state?.subItem?._id

export const useIsNowPlayingUnit = (id: string | undefined): boolean =>
  useAudioStore(({ contentState }) => Boolean(id) && resolveNowPlayingUnitId(contentState) === id)
