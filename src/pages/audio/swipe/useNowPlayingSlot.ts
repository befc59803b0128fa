import { useAudioStore } from '../../../services/audio/audioStore'
import { deriveNowPlaying, type NowPlayingSlot, THUMBNAIL_OPTIONS } from './nowPlaying'

/** The playing unit with its thumbnail. With `keepsShape`, the image isn't cropped to the shape of its frame. */
export function useNowPlayingSlot(keepsShape = false): NowPlayingSlot | null {
  const type = useAudioStore(state => state.type)
  const contentState = useAudioStore(state => state.contentState)
  return deriveNowPlaying(type, contentState, { ...THUMBNAIL_OPTIONS, preserveAspect: keepsShape })
}
