import { useRef } from 'react'
import { playArtistAlbums } from '../service/artistPlayback'
import { useContributorContent } from '../service/useContributorContent'

/** The presses that play all albums of the artist whose page the caller is on. */
export function useArtistPlayback() {
  const { music = [] } = useContributorContent().slots
  const isBusy = useRef(false)
  async function play(isShuffled: boolean): Promise<void> {
    if (isBusy.current) return
    isBusy.current = true
    await playArtistAlbums(music, isShuffled).finally(() => {
      isBusy.current = false
    })
  }
  return { onPlay: () => void play(false), onShuffle: () => void play(true) }
}
