// Which buttons the landscape player offers, from the left. Drawing them is the button row's business.
import type { AudioMode } from '../screen/useAudioLikeUI'
import type { AudioPlayerType } from '../service/audioTypes'
import { kindOf } from '../service/kinds'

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

/**
 * The names come out in the order in which the object literal lists them, so moving a key below
 * moves its button.
 */
const shown = <Name extends string>(buttons: Record<Name, boolean>) =>
  (Object.keys(buttons) as Name[]).filter(name => buttons[name])

export function audioButtons(facts: AudioButtonConditions) {
  const { type, isTabletPortrait } = facts
  const isVideo = facts.mode === 'video'
  // Only these two can be shuffled and repeated here; 'Playlists' is another type and gets neither
  // button.
  const isOrdered = type === 'Albums' || type === 'Playlist'
  const seeks = type !== 'Radio' && !isTabletPortrait
  // An album in audio mode with a next song but no previous one, and no other condition met, gives
  // back, playpause, next, shuffle, repeat, rewind, forward. An upright tablet loses rewind,
  // forward, cast and download, whatever the other conditions say.
  return {
    round: shown({
      back: true,
      hide: isVideo,
      previous: facts.hasPrevious,
      playpause: true,
      next: facts.hasNext,
      shuffle: isOrdered,
      repeat: isOrdered,
      rewind: seeks,
      forward: seeks,
      speed: facts.hasSpeed && kindOf(type).isSpoken,
      favorite: facts.hasFavorite,
      cast: facts.hasCasting && !isTabletPortrait,
      download: facts.hasDownload && !isTabletPortrait,
    }),
    wide: shown({
      unlock: facts.isParentalLocked,
      switch: facts.hasVideo,
      list: type !== 'Radio',
      settings: isVideo,
      fullscreen: isVideo && facts.hasFullScreen,
    }),
  }
}
