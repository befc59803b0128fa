import { serviceTimeSeconds } from '../../../base/app/clocks/serviceClock'
import { epgStore } from '../../../base/app/stores/epgStore'
import { guideOfChannel } from './guideOfChannel'
import { onAirIndex } from './onAir'

/** The index is -1 if no programme is on air, and 0 if the guide has none for the channel. */
export function findCurrentChannelProgram(channel: { _id: string }, now = serviceTimeSeconds()) {
  const programList = guideOfChannel(epgStore.getState().epgTv, channel._id)?.epg ?? []
  const programIndex = programList.length > 0 ? onAirIndex(programList, now) : 0
  return { program: programList[programIndex] ?? null, programIndex, programList }
}
