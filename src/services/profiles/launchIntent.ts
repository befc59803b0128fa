import { createStore } from '../../base/app/stores/createStore'

/** Identifies what an entry of the television's home screen opens. */
export type LaunchParameters = {
  channelId?: string
  movieId?: string
  serieId?: string
  program?: { i?: string }
}

/** The entry of the television's home screen that is still to be opened. */
export const launchStore = createStore<{ pending?: LaunchParameters }>(() => ({}))

/** Whether an entry that was selected on the television's home screen is still to be opened. */
export const useRecommendationsIntent = (): boolean => launchStore(({ pending }) => pending !== undefined)
