/*
 * Reads the current profile's saved guide filter, with constants for missing values, so that the
 * fallbacks keep their identity between renders.
 */
import { useProfileStore } from '../../../base/app/stores/profileStore'
import { type Interval, NO_INTERVAL } from './interval'

const NO_GENRES: readonly string[] = []

export function useSavedFilter(): { times: Interval; category: readonly string[] } {
  const filter = useProfileStore(state => state.currentProfile.epgFilter)
  return { times: (filter?.timeInterval as Interval) ?? NO_INTERVAL, category: filter?.category ?? NO_GENRES }
}
