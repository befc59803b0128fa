import { formatDuration } from '../../../base/app/items/duration'
import type { AudioContentState, AudioPlayerType } from '../../../services/audio/types'
import { albumTrackNumber, episodeNumberText, trackText } from '../screen/nowPlayingData'

type Announcement = { name: string; details: string }

/** The texts that announce the next or the previous unit, or null for a station. */
export function deriveAudio(state: AudioContentState, type: AudioPlayerType): Announcement | null {
  const { item, subItem } = state
  const name = subItem?.name ?? ''
  switch (type) {
    case 'Podcasts':
      return { name, details: episodeNumberText(subItem) }
    case 'Albums':
      return { name, details: trackText(item?.artist, albumTrackNumber(state)) }
    case 'Audiobook':
      return { name, details: formatDuration(subItem?.duration ?? '', 'mm:ss') }
    case 'Playlist':
      return { name, details: item?.name ?? '' }
    case 'Playlists':
      return { name, details: subItem?.parent_name ?? '' }
    case 'Feed':
      return { name: subItem?.title ?? '', details: '' }
    case 'Radio':
      return null
  }
}
