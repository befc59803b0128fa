// The shared state of the open reels player.
import { createStore } from '../../base/app/stores/createStore'

type ReelProgress = {
  episodeId: string
  position: number
  duration: number
}

type ReelsState = {
  /** The visible cell; null while another page covers the player. */
  activeCellKey: string | null
  /** The ids of the current episodes, by cell. */
  episodeByCell: ReadonlyMap<string, string>
  /** The last playback positions in seconds, by reel. */
  positionByContainer: ReadonlyMap<string, ReelProgress>
  /** The progress that was saved last. */
  saved: ReelProgress | undefined
  /** Continuing to watch these reels doesn't add them to the watchlist again. */
  removedFromWatchlist: ReadonlySet<string>
  episodesSheetOpen: boolean
}

type ReelsActions = {
  setEpisode(cellKey: string, episodeId: string): void
  setEpisodeProgress(containerId: string, episodeId: string, position: number, duration: number): void
  setRemovedFromWatchlist(containerId: string, isRemoved: boolean): void
  openEpisodesSheet(): void
  closeEpisodesSheet(): void
  reset(): void
}

const initial: ReelsState = {
  activeCellKey: null,
  episodeByCell: new Map(),
  positionByContainer: new Map(),
  saved: undefined,
  removedFromWatchlist: new Set(),
  episodesSheetOpen: false,
}

export const verticalReelsStore = createStore<ReelsState & ReelsActions>(set => ({
  ...initial,
  setEpisode: (cellKey, episodeId) =>
    set(state => ({ episodeByCell: new Map(state.episodeByCell).set(cellKey, episodeId) })),
  setEpisodeProgress: (containerId, episodeId, position, duration) =>
    set(state => ({
      positionByContainer: new Map(state.positionByContainer).set(containerId, { episodeId, position, duration }),
    })),
  setRemovedFromWatchlist: (containerId, isRemoved) =>
    set(({ removedFromWatchlist }) => {
      const next = new Set(removedFromWatchlist)
      if (isRemoved) next.add(containerId)
      else next.delete(containerId)
      return { removedFromWatchlist: next }
    }),
  openEpisodesSheet: () => set({ episodesSheetOpen: true }),
  closeEpisodesSheet: () => set({ episodesSheetOpen: false }),
  reset: () => set(initial),
}))

export const useVerticalReelsStore = verticalReelsStore
