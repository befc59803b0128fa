// The way from a guide to the page of a programme.
import { Navigation } from '../../app/routes/navigation'
import { ScreenNames } from '../../app/routes/screenNames'
import { contentStore } from '../../app/stores/contentStore'
import type { ContentItem } from '../../schemas/contentItem'
import type { EpgChannel } from '../../schemas/epg'

/** `channels` are those that the profile may see: the player zaps through them. A placeholder opens nothing. */
export function openProgram(channels: ContentItem[], row: EpgChannel | undefined, programIndex: number): void {
  const itemIndex = channels.findIndex(({ _id }) => _id === row?.i)
  const item = channels[itemIndex]
  const programList = row?.epg ?? []
  const program = programList[programIndex]
  if (!item || !program) return
  const { setChannelNav } = contentStore.getState()
  setChannelNav({ item, itemIndex, itemList: channels })
  setChannelNav({ program, programList, programIndex, programListIndex: programIndex })
  // The page of another programme may lie below, and it keeps its own.
  Navigation.push(ScreenNames.Program, { contentId: item._id })
}
