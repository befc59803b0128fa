// At midnight the guide ends with its day, and the new one may be late. Until it is there, a channel counts as showing what
// it showed last: a child isn't let in by a missing file.
import { serviceTimeMs } from '../../app/clocks/serviceClock'
import { epgStore } from '../../app/stores/epgStore'
import type { EpgProgram } from '../../schemas/epg'
import { boundsOfDay } from './boundsOfDay'
import { hasAllChannelGuides, isGuideComplete } from './epgBundles'
import { guideOfChannel } from './guideOfChannel'

/** Nothing in a gap of today's guide. */
export function lastKnownProgram(channelId = ''): EpgProgram | undefined {
  const last = guideOfChannel(epgStore.getState().epgTv, channelId)?.epg?.at(-1)
  return last && !isGuideComplete() && Number(last.s) < boundsOfDay(serviceTimeMs()).from ? last : undefined
}

/** A channel of which nobody knows what it shows: the file with its programmes couldn't be had. */
export const isProgramUnknown = (channelId = ''): boolean =>
  !hasAllChannelGuides() && !guideOfChannel(epgStore.getState().epgTv, channelId)
