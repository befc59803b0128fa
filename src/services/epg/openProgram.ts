import { Navigation } from '../../base/app/routes/navigation'
import { ScreenNames } from '../../base/app/routes/screenNames'
import { contentStore } from '../../base/app/stores/contentStore'
import type { EpgChannel } from '../../base/schemas/epg'
import { findChannelSiblings } from '../content/playback/channelList'

/** Does nothing if the row has no programme at this index. */
export function openProgram(row: EpgChannel | undefined, programIndex: number): void {
  const siblings = findChannelSiblings(row?.i ?? '')
  const item = siblings?.itemList[siblings.itemIndex]
  const programList = row?.epg ?? []
  const program = programList[programIndex]
  if (!item || !program) return
  const { setChannelNav } = contentStore.getState()
  setChannelNav({ item, ...siblings, program, programList, programIndex })
  // Not `navigate`, which would return to the open page of another programme.
  Navigation.push(ScreenNames.Program, { contentId: item._id })
}
