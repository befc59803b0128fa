// What screens know of the audio service.
import { createContext, useContext } from 'react'

type AudioPlayer = {
  /** Where the service has put its picture, if it shows one. */
  playerHost?: string
}

export const AudioPlayerContext = createContext<AudioPlayer>({})

export const useAudioPlayerContext = () => useContext(AudioPlayerContext)
