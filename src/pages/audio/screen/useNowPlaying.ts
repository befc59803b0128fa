import { useMemo } from '../../../base/app/layout/layoutMemo'
import { useRealDimensions } from '../../../base/app/layout/windowDimensions'
import { useAudioStore } from '../../../services/audio/audioStore'
import { nowPlayingData } from './nowPlayingData'
import { useFeedHasVideo } from './useFeedHasVideo'

/** Texts and image of the playing unit, and whether it has video. */
export function useNowPlaying() {
  const audioType = useAudioStore(state => state.type)
  const contentState = useAudioStore(state => state.contentState)
  const { width } = useRealDimensions()
  const data = useMemo(() => nowPlayingData(audioType, contentState, width), [audioType, contentState, width])
  const feedHasVideo = useFeedHasVideo(audioType === 'Feed')
  return { audioType, contentState, data, hasVideo: feedHasVideo || data?.hasVideo === true }
}
