import { createStore } from '../../app/stores/createStore'

/** What an entry of the television's home screen opens. */
export type LaunchParameters = {
  channelId?: string
  movieId?: string
  serieId?: string
  /** Of the channel. */
  program?: { i?: string }
}

/** The title on the television's home screen that has opened the application, until a profile is chosen. */
export const launchStore = createStore<{ pending?: LaunchParameters }>(() => ({}))

export const useRecommendationsIntent = (): boolean => launchStore(({ pending }) => pending !== undefined)
