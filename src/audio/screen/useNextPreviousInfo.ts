import { useEffect, useState } from 'react'
import { useDeviceStore } from '../../app/stores/deviceStore'
import { useAudioStore } from '../service/audioStore'
import type { AudioContentState } from '../service/audioTypes'
import { getNextAudio, getPreviousAudio } from '../service/neighbours'

type Beside = AudioContentState | undefined

const infoOf = (nextInfo?: Beside, previousInfo?: Beside) => ({
  nextInfo,
  previousInfo,
  hasNext: nextInfo !== undefined,
  hasPrevious: previousInfo !== undefined,
})

export type NextPrevious = ReturnType<typeof infoOf>

/** What next and previous would start. The last answer stands until the new one is there: no button blinks. */
export function useNextPreviousInfo(): NextPrevious {
  const contentState = useAudioStore(state => state.contentState)
  const onRepeat = useAudioStore(state => state.onRepeat)
  // Without a connection only what is downloaded can come next.
  const isOnline = useDeviceStore(state => state.isConnectedToNetwork)
  const [info, setInfo] = useState(infoOf)
  // biome-ignore lint/correctness/useExhaustiveDependencies: the look-ups read all three from the stores
  useEffect(() => {
    let isWanted = true
    // Each by itself: one may have to wait for the details of another album.
    void getNextAudio().then(next => isWanted && setInfo(old => infoOf(next, old.previousInfo)))
    void getPreviousAudio().then(previous => isWanted && setInfo(old => infoOf(old.nextInfo, previous)))
    return () => {
      isWanted = false
    }
  }, [contentState, onRepeat, isOnline])
  return info
}
