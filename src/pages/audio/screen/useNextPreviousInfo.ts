import { useEffect, useState } from 'react'
import { useDeviceStore } from '../../../base/app/stores/deviceStore'
import { getNextAudio, getPreviousAudio } from '../../../services/audio/adjacentAudio'
import { useAudioStore } from '../../../services/audio/audioStore'
import type { AudioContentState } from '../../../services/audio/types'

type AdjacentAudio = AudioContentState | undefined

const infoOf = (nextInfo?: AdjacentAudio, previousInfo?: AdjacentAudio) => ({
  nextInfo,
  previousInfo,
  hasNext: nextInfo !== undefined,
  hasPrevious: previousInfo !== undefined,
})

export type NextPreviousState = ReturnType<typeof infoOf>

/** What the next and previous buttons play. After a skip, the old result stays during the look-up. */
export function useNextPreviousInfo(): NextPreviousState {
  const contentState = useAudioStore(state => state.contentState)
  const onRepeat = useAudioStore(state => state.onRepeat)
  // The look-ups run again when the connection changes: without one, only downloaded units can play.
  const isOnline = useDeviceStore(state => state.isConnectedToNetwork)
  const [info, setInfo] = useState(infoOf)
  // biome-ignore lint/correctness/useExhaustiveDependencies: the look-ups read all three from the stores
  useEffect(() => {
    let isCurrent = true
    // Looked up separately, so that neither waits for the other.
    void getNextAudio().then(next => isCurrent && setInfo(old => infoOf(next, old.previousInfo)))
    void getPreviousAudio().then(previous => isCurrent && setInfo(old => infoOf(old.nextInfo, previous)))
    return () => {
      isCurrent = false
    }
  }, [contentState, onRepeat, isOnline])
  return info
}
