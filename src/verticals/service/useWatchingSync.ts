// Writes how far a reel was watched: on leaving its cell, its episode or the player, and when the page is hidden.
import { useLayoutEffect, useRef } from 'react'
import { onAppState, onPageHide } from '../../host/appState'
import { manageWatching } from '../../profiles/service/lists/watchings'
import { getEpisodeNumber } from './episodes'
import type { ReelsFeedItem } from './reel'
import { verticalReelsStore } from './reelsStore'

/** A reel that was only passed isn't on the list, which is short. */
const GLANCE_SECONDS = 3

export function saveReelProgress({ container, episodes }: ReelsFeedItem, episodeId: string | undefined): void {
  const { _id } = container
  const { positionByContainer, takenOffList, saved } = verticalReelsStore.getState()
  const progress = takenOffList.has(_id) ? undefined : positionByContainer.get(_id)
  // What was last seen may belong to the episode before.
  if (!progress || !(progress.duration > 0) || progress.episodeId !== episodeId) return
  // Another device may have gone on since.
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

/** Ends with the player, and then empties the store: what it says must have been written before. */
export function useWatchingSync({ items }: { items: readonly ReelsFeedItem[] }): void {
  const cellKey = verticalReelsStore(state => state.activeCellKey)
  const episodeId = verticalReelsStore(state => state.episodeByCell.get(state.activeCellKey ?? ''))
  const activeItem = useRef<ReelsFeedItem>(undefined)

  useLayoutEffect(() => {
    if (!cellKey) return
    const save = () => activeItem.current && saveReelProgress(activeItem.current, episodeId)
    const stopHiding = onPageHide(save)
    const stopState = onAppState(state => state !== 'active' && save())
    return () => {
      stopHiding()
      stopState()
      save()
    }
  }, [cellKey, episodeId])

  // The list may change before the cell does, and no longer hold the one that is being left.
  useLayoutEffect(() => {
    activeItem.current = items.find(({ key }) => key === cellKey) ?? activeItem.current
  }, [items, cellKey])

  useLayoutEffect(() => () => verticalReelsStore.getState().reset(), [])
}
