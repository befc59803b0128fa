// The way from a guide to the page of a programme.
import { Navigation } from '../../app/routes/navigation'
import { ScreenNames } from '../../app/routes/screenNames'
import { contentStore } from '../../app/stores/contentStore'
import { findChannelPosition } from '../../content/playback/channelList'
import type { EpgChannel } from '../../schemas/epg'

/** A placeholder opens nothing. */
export function openProgram(row: EpgChannel | undefined, programIndex: number): void {
  const place = findChannelPosition(row?.i ?? '')
  const item = place?.itemList[place.itemIndex]
  const programList = row?.epg ?? []
  const program = programList[programIndex]
  if (!item || !program) return
  const { setChannelNav } = contentStore.getState()
  setChannelNav({ item, ...place, program, programList, programIndex, programListIndex: programIndex })
  // The page of another programme may lie below, and it keeps its own.
  Navigation.push(ScreenNames.Program, { contentId: item._id })
}
