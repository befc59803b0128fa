// The buffer settings of `RNVideoPlayer`.
import { isLiveType } from '../../../base/app/items/contentTypes'
import type { StreamingOptions } from '../media/streaming'

type BufferProfile = NonNullable<StreamingOptions['buffer']>

const initialBitrate = 2_500_000
const ON_DEMAND: BufferProfile = { initialBitrate, bufferingGoal: 50, rebufferingGoal: 2 }
const LIVE: BufferProfile = {
  initialBitrate,
  bufferingGoal: 15,
  rebufferingGoal: 1.5,
  live: { targetLatency: 6, maxPlaybackRate: 1.05 },
}
const LOW_LATENCY: BufferProfile = { initialBitrate, bufferingGoal: 5, rebufferingGoal: 1 }

export function getBufferProfile(contentType: string, isLowLatency = false): BufferProfile {
  if (!isLiveType(contentType)) return ON_DEMAND
  return isLowLatency ? LOW_LATENCY : LIVE
}
