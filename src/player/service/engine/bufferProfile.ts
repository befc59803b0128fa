// How much the second engine keeps ready, by what it plays.
import { isLiveType } from '../../../app/items/contentTypes'
import type { StreamingOptions } from '../media/streaming'

type BufferProfile = NonNullable<StreamingOptions['buffer']>

const initialBitrate = 2_500_000
const ON_DEMAND: BufferProfile = { initialBitrate, most: 50, beforePlayback: 2 }
const LIVE: BufferProfile = { initialBitrate, most: 15, beforePlayback: 1.5, live: { behind: 6, fastest: 1.05 } }
/** How close it stays to the broadcast, the core says for both engines. */
const LOW_LATENCY: BufferProfile = { initialBitrate, most: 5, beforePlayback: 1 }

export function getBufferProfile(contentType: string, isLowLatency = false): BufferProfile {
  if (!isLiveType(contentType)) return ON_DEMAND
  return isLowLatency ? LOW_LATENCY : LIVE
}
