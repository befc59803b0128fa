import { serviceTimeSeconds } from '../../../base/app/clocks/serviceClock'
import { epgStore } from '../../../base/app/stores/epgStore'
import { guideOfChannel } from './guideOfChannel'
import { onAirIndex } from './onAir'

/** The index is -1 if no programme is on air. */
export function findCurrentRadioProgram(stationId: string) {
  const programList = guideOfChannel(epgStore.getState().epgRadio, stationId)?.epg ?? []
  const programIndex = onAirIndex(programList, serviceTimeSeconds())
  return { program: programList[programIndex] ?? null, programIndex, programList }
}
