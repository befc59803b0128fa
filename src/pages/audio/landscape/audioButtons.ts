// Decides which buttons the landscape player shows, from left to right.

import { getAudioTypeConfig } from '../../../services/audio/typeConfig'
import type { AudioPlayerType } from '../../../services/audio/types'
import type { AudioMode } from '../screen/useAudioLikeUI'

export type AudioButtonConditions = {
  type: AudioPlayerType
  mode: AudioMode
  hasVideo: boolean
  hasNext: boolean
  hasPrevious: boolean
  isParentalLocked: boolean
  isTabletPortrait: boolean
  hasSpeed: boolean
  hasFavorite: boolean
  hasCasting: boolean
  hasDownload: boolean
  hasFullScreen: boolean
}

const visibleNames = <Name extends string>(buttons: Record<Name, boolean>) =>
  (Object.keys(buttons) as Name[]).filter(name => buttons[name])

export function audioButtons(conditions: AudioButtonConditions) {
  const { type, isTabletPortrait } = conditions
  const isVideo = conditions.mode === 'video'
  const hasShuffleAndRepeat = type === 'Albums' || type === 'Playlist'
  const canSeek = type !== 'Radio' && !isTabletPortrait
  return {
    round: visibleNames({
      back: true,
      hide: isVideo,
      previous: conditions.hasPrevious,
      playpause: true,
      next: conditions.hasNext,
      shuffle: hasShuffleAndRepeat,
      repeat: hasShuffleAndRepeat,
      rewind: canSeek,
      forward: canSeek,
      speed: conditions.hasSpeed && getAudioTypeConfig(type).isSpoken,
      favorite: conditions.hasFavorite,
      cast: conditions.hasCasting && !isTabletPortrait,
      download: conditions.hasDownload && !isTabletPortrait,
    }),
    wide: visibleNames({
      unlock: conditions.isParentalLocked,
      switch: conditions.hasVideo,
      list: type !== 'Radio',
      settings: isVideo,
      fullscreen: isVideo && conditions.hasFullScreen,
    }),
  }
}
