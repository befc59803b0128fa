import { createStore } from '../../base/app/stores/createStore'

/** The title that an entry of the television's home screen opens. */
export type LaunchParameters = {
  channelId?: string
  movieId?: string
  serieId?: string
  /** A programme of the channel. */
  program?: { i?: string }
}

/**
 * The entry of the television's home screen that has opened the application. It stays pending until a profile is
 * chosen.
 */
export const launchStore = createStore<{ pending?: LaunchParameters }>(() => ({}))

/** Whether the title of an entry on the television's home screen is still to be opened. */
export const useRecommendationsIntent = (): boolean => launchStore(({ pending }) => pending !== undefined)
