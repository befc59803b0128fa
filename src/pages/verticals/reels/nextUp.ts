import { isWithinNextUpWindow } from '../../../services/verticals/episodes'
import type { ReelsFeedItem } from '../../../services/verticals/reel'
import { useVerticalReelsStore } from '../../../services/verticals/reelsStore'

/** Whether the cell is visible and announces its next episode. */
export function useIsNextUpVisible({ container, episodes, key }: ReelsFeedItem, isActive: boolean): boolean {
  return useVerticalReelsStore(({ episodeByCell, positionByContainer }) => {
    if (!isActive) return false
    const progress = positionByContainer.get(container._id)
    // The stored position may still be that of another episode.
    if (!progress || progress.episodeId !== episodeByCell.get(key)) return false
    const index = episodes.findIndex(({ _id }) => _id === progress.episodeId)
    return isWithinNextUpWindow(container, episodes, index, progress.position, progress.duration)
  })
}
