import { isWithinNextUpWindow } from '../service/episodes'
import type { ReelsFeedItem } from '../service/reel'
import { useVerticalReelsStore } from '../service/reelsStore'

/** Whether the cell in view announces its next episode just now. */
export function useIsNextUpVisible({ container, episodes, key }: ReelsFeedItem, isActive: boolean): boolean {
  return useVerticalReelsStore(({ episodeByCell, positionByContainer }) => {
    if (!isActive) return false
    const seen = positionByContainer.get(container._id)
    // What was last seen may belong to the episode before.
    if (!seen || seen.episodeId !== episodeByCell.get(key)) return false
    const index = episodes.findIndex(({ _id }) => _id === seen.episodeId)
    return isWithinNextUpWindow(container, episodes, index, seen.position, seen.duration)
  })
}
