// What screens know of the audio service.
import { createContext, useContext } from 'react'

type AudioPlayer = {
  /** Where the service has put its picture, if it shows one. */
  playerHost?: string
  /** Ends what plays. The audio service isn't built yet, so nothing does. */
  destroyPlayer: () => void
}

export const AudioPlayerContext = createContext<AudioPlayer>({ destroyPlayer: () => {} })

export const useAudioPlayerContext = () => useContext(AudioPlayerContext)
