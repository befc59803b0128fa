// Saves the position in a reel, for example when the viewer leaves its cell.
import { useLayoutEffect, useRef } from 'react'
import { onAppState, onPageHide } from '../../base/host/appState'
import { manageWatching } from '../profiles/lists/watchings'
import { getEpisodeNumber } from './episodes'
import type { ReelsFeedItem } from './reel'
import { verticalReelsStore } from './reelsStore'

/** Earlier positions aren't saved, except in very short reels. */
const GLANCE_SECONDS = 3

export function saveReelProgress({ container, episodes }: ReelsFeedItem, episodeId: string | undefined): void {
  const { _id } = container
  const { positionByContainer, removedFromWatchlist, saved } = verticalReelsStore.getState()
  const progress = removedFromWatchlist.has(_id) ? undefined : positionByContainer.get(_id)
  // A position isn't saved if it is still that of the previous episode.
  if (!progress || !(progress.duration > 0) || progress.episodeId !== episodeId) return
  // The position that was saved last isn't saved again, as another device may have continued since.
  const isSaved = saved?.episodeId === episodeId && Math.abs(saved.position - progress.position) < 1
  if (isSaved || progress.position < Math.min(GLANCE_SECONDS, progress.duration / 2)) return
  const episode = episodes.find(({ _id }) => _id === episodeId)
  if (!episode) return
  verticalReelsStore.setState({ saved: progress })
  void manageWatching({
    data: { _id, _contentType: 'Verticals' },
    isWatching: false,
    duration: progress.duration,
    position: progress.position,
    verticalsEpisode: { _id: episode._id, childIndex: Number(getEpisodeNumber(container, episode)) },
  })
}

/** When the player closes, this saves the last position and then resets the store. */
export function useWatchingSync({ items }: { items: readonly ReelsFeedItem[] }): void {
  const cellKey = verticalReelsStore(state => state.activeCellKey)
  const episodeId = verticalReelsStore(state => state.episodeByCell.get(state.activeCellKey ?? ''))
  const activeItem = useRef<ReelsFeedItem>(undefined)

  useLayoutEffect(() => {
    if (!cellKey) return
    const save = () => activeItem.current && saveReelProgress(activeItem.current, episodeId)
    const stopPageHideListener = onPageHide(save)
    const stopAppStateListener = onAppState(state => state !== 'active' && save())
    return () => {
      stopPageHideListener()
      stopAppStateListener()
      save()
    }
  }, [cellKey, episodeId])

  // Keeps the item of the cell that the viewer is leaving: the list may already lack that cell.
  useLayoutEffect(() => {
    activeItem.current = items.find(({ key }) => key === cellKey) ?? activeItem.current
  }, [items, cellKey])

  useLayoutEffect(() => () => verticalReelsStore.getState().reset(), [])
}
