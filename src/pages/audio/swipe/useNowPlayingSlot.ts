import { useAudioStore } from '../../../services/audio/audioStore'
import { deriveNowPlaying, type NowPlayingSlot, THUMBNAIL_OPTIONS } from './nowPlaying'

/** The playing unit with its thumbnail. */
export function useNowPlayingSlot(keepsShape = false): NowPlayingSlot | null {
  const type = useAudioStore(state => state.type)
  const contentState = useAudioStore(state => state.contentState)
  return deriveNowPlaying(type, contentState, { ...THUMBNAIL_OPTIONS, preserveAspect: keepsShape })
}
