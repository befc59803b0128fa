// Determines the programme by whose age rating a channel is locked while its file of today's guide is missing: the last
// one of the previous guide. So a missing file doesn't unlock the channel for a child.
import { serviceTimeMs } from '../../../base/app/clocks/serviceClock'
import { epgStore } from '../../../base/app/stores/epgStore'
import type { EpgProgram } from '../../../base/schemas/epg'
import { boundsOfDay } from './boundsOfDay'
import { hasAllChannelGuides, isGuideComplete } from './epgBundles'
import { guideOfChannel } from './guideOfChannel'

/** Undefined if today's guide is complete, even if the channel has no programme at this time. */
export function lastKnownProgram(channelId = ''): EpgProgram | undefined {
  const last = guideOfChannel(epgStore.getState().epgTv, channelId)?.epg?.at(-1)
  return last && !isGuideComplete() && Number(last.s) < boundsOfDay(serviceTimeMs()).from ? last : undefined
}

/** Whether the channel's programmes are unknown, because their file may not be loaded yet. */
export const isProgramUnknown = (channelId = ''): boolean =>
  !hasAllChannelGuides() && !guideOfChannel(epgStore.getState().epgTv, channelId)
