import { useCallback, useState } from 'react'
import { useFocusEffect } from '../../app/routes/page'
import { useContentStore } from '../../app/stores/contentStore'
import { useProfileStore } from '../../app/stores/profileStore'
import { viewerKey } from '../../app/stores/viewer'
import { shallowEqual } from '../../focus/shallowEqual'
import type { RailDescriptor } from '../../schemas/descriptor/rail'
import type { GenreEntry } from '../../tiles/navigation/Genre'
import { getGenreCategoryData } from './genreCategories'

const isSame = (one: readonly GenreEntry[], other: readonly GenreEntry[]) =>
  one.length === other.length && one.every((entry, index) => shallowEqual(entry, other[index]))

/**
 * The entries of a genre rail or grid. They are read again when the page comes to the front, and when the viewer's age
 * level or the catalogue changes.
 */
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
