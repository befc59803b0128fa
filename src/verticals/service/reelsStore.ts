// What the parts of the open reels player agree on. It is emptied when the player closes.
import { createStore } from '../../app/stores/createStore'

type ReelProgress = {
  episodeId: string
  position: number
  duration: number
}

type ReelsState = {
  /** Of the visible cell, while the player is in front. */
  activeContainerId: string | null
  activeCellKey: string | null
  /** The id of the episode that each cell plays, or played last. */
  episodeByCell: ReadonlyMap<string, string>
  /** The last that was seen of each reel, in seconds. */
  positionByContainer: ReadonlyMap<string, ReelProgress>
  /** What was written last. */
  saved: ReelProgress | undefined
  /** Reels that the viewer has taken off the watchlist. To go on watching one doesn't put it back. */
  takenOffList: ReadonlySet<string>
  episodesSheetOpen: boolean
}

type ReelsActions = {
  setActive(containerId: string | null, cellKey: string | null): void
  setEpisode(cellKey: string, episodeId: string): void
  setEpisodeProgress(containerId: string, episodeId: string, position: number, duration: number): void
  setTakenOffList(containerId: string, isTakenOff: boolean): void
  openEpisodesSheet(): void
  closeEpisodesSheet(): void
  reset(): void
}

const initial: ReelsState = {
  activeContainerId: null,
  activeCellKey: null,
  episodeByCell: new Map(),
  positionByContainer: new Map(),
  saved: undefined,
  takenOffList: new Set(),
  episodesSheetOpen: false,
}

export const verticalReelsStore = createStore<ReelsState & ReelsActions>(set => ({
  ...initial,
  setActive: (activeContainerId, activeCellKey) => set({ activeContainerId, activeCellKey }),
  setEpisode: (cellKey, episodeId) =>
    set(state => ({ episodeByCell: new Map(state.episodeByCell).set(cellKey, episodeId) })),
  setEpisodeProgress: (containerId, episodeId, position, duration) =>
    set(state => ({
      positionByContainer: new Map(state.positionByContainer).set(containerId, { episodeId, position, duration }),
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
