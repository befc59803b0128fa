import { playArtistAlbums } from '../service/artistPlayback'
import { useContributorContent } from '../service/useContributorContent'

/** The presses that play all albums of the artist whose page the caller is on. */
export function useArtistPlayback() {
  const { music = [] } = useContributorContent().slots
  return { onPlay: () => void playArtistAlbums(music), onShuffle: () => void playArtistAlbums(music, true) }
}
