import { createStore } from '../../app/stores/createStore'

type Launch = { channelId?: string; movieId?: string; serieId?: string; program?: { i?: string } }

/** The title on the television's home screen that has opened the application, until a profile is chosen. */
export const launchStore = createStore<{ pending?: Launch }>(() => ({}))

export const useRecommendationsIntent = (): boolean => launchStore(({ pending }) => pending !== undefined)
