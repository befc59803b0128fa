import { isWithinNextUpWindow } from '../service/episodes'
import type { ReelsFeedItem } from '../service/reel'
import { useVerticalReelsStore } from '../service/reelsStore'

/** Whether the cell in view announces its next episode just now. */
export function useIsNextUp({ container, episodes, key }: ReelsFeedItem, isActive: boolean): boolean {
  return useVerticalReelsStore(({ episodeIndexByCell, positionByContainer }) => {
    if (!isActive) return false
    const episodeIndex = episodeIndexByCell.get(key) ?? 0
    const seen = positionByContainer.get(container._id)
    // What was last seen may belong to the episode before.
    if (seen?.episodeIndex !== episodeIndex) return false
    return isWithinNextUpWindow(container, episodes, episodeIndex, seen.position, seen.duration)
  })
}
