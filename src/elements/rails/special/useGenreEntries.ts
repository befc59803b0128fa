import { useCallback, useState } from 'react'
import { useFocusEffect } from '../../../base/app/routes/page'
import { useContentStore } from '../../../base/app/stores/contentStore'
import { useProfileStore } from '../../../base/app/stores/profileStore'
import { viewerKey } from '../../../base/app/stores/viewer'
import type { RailDescriptor } from '../../../base/schemas/descriptor/rail'
import { shallowEqual } from '../../../kit/focus/shallowEqual'
import type { GenreEntry } from '../../tiles/navigation/Genre'
import { getGenreCategoryData } from './genreCategories'

const isSame = (one: readonly GenreEntry[], other: readonly GenreEntry[]) =>
  one.length === other.length && one.every((entry, index) => shallowEqual(entry, other[index]))

/** The entries of a genre rail or grid. */
export function useGenreEntries(styling: Pick<RailDescriptor, 'content'>): readonly GenreEntry[] {
  const [entries, setEntries] = useState(() => getGenreCategoryData(styling))
  const loadedAt = useContentStore(state => state.dataLoadedTimestamp)
  const viewer = useProfileStore(viewerKey)
  // biome-ignore lint/correctness/useExhaustiveDependencies: the entries depend on these
  const readAgain = useCallback(() => {
    const now = getGenreCategoryData(styling)
    setEntries(before => (isSame(before, now) ? before : now))
  }, [styling, loadedAt, viewer])
  useFocusEffect(readAgain)
  return entries
}
