import { playArtistAlbums } from '../../../services/details/artistPlayback'
import { useContributorContent } from '../../../services/details/useContributorContent'

/** Press handlers that play the albums of the artist whose page is open. */
export function useArtistPlayback() {
  const { music = [] } = useContributorContent().slots
  return { onPlay: () => void playArtistAlbums(music), onShuffle: () => void playArtistAlbums(music, true) }
}
