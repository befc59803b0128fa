import { useMemo } from 'react'
import { useDeviceStore } from '../../../base/app/stores/deviceStore'
import { useAudioStore } from '../../../services/audio/audioStore'
import type { NextPreviousState } from '../screen/useNextPreviousInfo'
import { deriveNowPlaying, type NowPlayingImageOptions } from './nowPlaying'
import { buildQueueWindow, type QueueWindow, type SlotWithNeighbours } from './swipeWindow'

export type SwipeSlots = SlotWithNeighbours & { queueWindow: QueueWindow | null }
export type Neighbours = Pick<NextPreviousState, 'previousInfo' | 'nextInfo'>

/** `imageOptions` has to stay the same object, because a new one recomputes the slots. */
export function useSwipeSlots(neighbours: Neighbours, imageOptions: NowPlayingImageOptions): SwipeSlots | undefined {
  const { previousInfo, nextInfo } = neighbours
  const type = useAudioStore(state => state.type)
  const contentState = useAudioStore(state => state.contentState)
  const onRepeat = useAudioStore(state => state.onRepeat)
  const isConnected = useDeviceStore(state => state.isConnectedToNetwork)
  // biome-ignore lint/correctness/useExhaustiveDependencies: repeat and the connection change what the same queue returns
  return useMemo(() => {
    const [prev, current, next] = [previousInfo, contentState, nextInfo].map(state =>
      deriveNowPlaying(type, state, imageOptions),
    )
    if (!type || !contentState || !current) return undefined
    const around = { current, prev, next }
    return { ...around, queueWindow: buildQueueWindow({ type, contentState, imageOptions, ...around }) }
  }, [type, contentState, previousInfo, nextInfo, imageOptions, onRepeat, isConnected])
}
