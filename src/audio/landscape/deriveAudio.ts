import { formatDuration } from '../../app/items/duration'
import { episodeText, trackText } from '../screen/nowPlayingData'
import type { AudioContentState, AudioPlayerType } from '../service/audioTypes'

/** How the unit that would come next, or came before, is announced. A station isn't. */
export function deriveAudio({ item, subItem, subItems }: AudioContentState, type: AudioPlayerType) {
  const name = subItem?.name ?? ''
  switch (type) {
    case 'Podcasts':
      return { name, details: episodeText(subItem) }
    case 'Albums': {
      // Its place on the album, also while the list is shuffled.
      const songs: readonly { _id?: string }[] = item?.songs ?? subItems ?? [subItem ?? {}]
      return { name, details: trackText(item?.artist, songs.findIndex(({ _id }) => _id === subItem?._id) + 1) }
    }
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
