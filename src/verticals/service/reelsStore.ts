// What the parts of the open reels player agree on. It is emptied when the player closes.
import { createStore } from '../../app/stores/createStore'

type ReelProgress = {
  /** The place in the cell's episodes. */
  episodeIndex: number
  position: number
  duration: number
}

type ReelsState = {
  /** Of the visible cell, while the player is in front. */
  activeContainerId: string | null
  activeCellKey: string | null
  /** A cell without an entry plays its first episode. */
  episodeIndexByCell: ReadonlyMap<string, number>
  /** The last that was seen of each reel, in seconds. */
  positionByContainer: ReadonlyMap<string, ReelProgress>
  /** Reels that the viewer has taken off the watchlist. To go on watching one doesn't put it back. */
  takenOffList: ReadonlySet<string>
  episodesSheetOpen: boolean
}

type ReelsActions = {
  setActive(containerId: string | null, cellKey: string | null): void
  setEpisodeIndex(cellKey: string, episodeIndex: number): void
  setEpisodeProgress(containerId: string, episodeIndex: number, position: number, duration: number): void
  setTakenOffList(containerId: string, isTakenOff: boolean): void
  openEpisodesSheet(): void
  closeEpisodesSheet(): void
  reset(): void
}

const initial: ReelsState = {
  activeContainerId: null,
  activeCellKey: null,
  episodeIndexByCell: new Map(),
  positionByContainer: new Map(),
  takenOffList: new Set(),
  episodesSheetOpen: false,
}

export const verticalReelsStore = createStore<ReelsState & ReelsActions>(set => ({
  ...initial,
  setActive: (activeContainerId, activeCellKey) => set({ activeContainerId, activeCellKey }),
  setEpisodeIndex: (cellKey, episodeIndex) =>
    set(state => ({ episodeIndexByCell: new Map(state.episodeIndexByCell).set(cellKey, episodeIndex) })),
  setEpisodeProgress: (containerId, episodeIndex, position, duration) =>
    set(state => ({
      positionByContainer: new Map(state.positionByContainer).set(containerId, { episodeIndex, position, duration }),
    })),
  setTakenOffList: (containerId, isTakenOff) =>
    set(({ takenOffList }) => {
      const next = new Set(takenOffList)
      if (isTakenOff) next.add(containerId)
      else next.delete(containerId)
      return { takenOffList: next }
    }),
  openEpisodesSheet: () => set({ episodesSheetOpen: true }),
  closeEpisodesSheet: () => set({ episodesSheetOpen: false }),
  reset: () => set(initial),
}))

export const useVerticalReelsStore = verticalReelsStore
