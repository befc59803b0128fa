// What every form of the TV guide lists: the channels of a category on a day, narrowed by age, genre and search.
import { useCallback, useMemo, useState } from 'react'
import { filterAgeRatings } from '../../app/items/ageRating'
import { filterChannelsByGenre, getCorrectGenres } from '../../app/items/genres'
import { useFocusEffect } from '../../app/routes/page'
import { contentStore, getChannelBundles, useContentStore } from '../../app/stores/contentStore'
import { getTranslation } from '../../app/texts/texts'
import { channelsCategoriesEpg, searchQuery, searchRows } from './guideRows'
import { normalizeRows } from './normalizeRows'
import { useGuideDay } from './useGuideDay'

export type TvGuideData = ReturnType<typeof useTvGuideData>

export function useTvGuideData() {
  const { guide, reloadDay, ...day } = useGuideDay()
  const bundle = useContentStore(getChannelBundles)
  const [selectedCategoryIndex, setCategoryIndex] = useState(() => contentStore.getState().channelNav.categoryIndex)
  const [genre, setGenre] = useState('')
  const [searchValue, setSearchValue] = useState('')

  // Playing a channel may move the channels' category: a guide that comes back has its own again.
  useFocusEffect(useCallback(() => enterCategory(selectedCategoryIndex), [selectedCategoryIndex]))

  const items = bundle.categories[selectedCategoryIndex]?.items
  const channels = useMemo(() => filterAgeRatings(items), [items])
  const genres = useMemo(() => getCorrectGenres(bundle), [bundle])
  const rows = useMemo(
    () => channelsCategoriesEpg(guide, filterChannelsByGenre(channels, genre)),
    [guide, channels, genre],
  )
  const query = searchQuery(searchValue)
  const data = useMemo(() => searchRows(rows, query), [rows, query])
  const normalizedData = useMemo(() => normalizeRows(data, day.selectedDate), [data, day.selectedDate])

  return {
    ...day,
    bundle,
    /** Those of the category that the profile may see. */
    channels,
    data,
    normalizedData,
    /** Changes when the viewer asks for other channels or another day, and not when the same are loaded again. */
    selectionKey: `${selectedCategoryIndex}/${genre}/${query}/${day.dayChoice}`,
    isNarrowed: searchValue !== '' || genre !== '',
    selectedCategoryIndex,
    onSelectCategory: (_name: string, index: number) => setCategoryIndex(index),
    genres,
    selectedGenre: genre || getTranslation('all_genres'),
    onSelectGenre(_name: string, index: number) {
      const chosen = (index > 0 && genres[index]) || ''
      if (chosen === genre) return
      setGenre(chosen)
      reloadDay()
    },
    searchValue,
    setSearchValue,
  }
}

function enterCategory(categoryIndex: number): void {
  const itemList = filterAgeRatings(getChannelBundles().categories[categoryIndex]?.items)
  contentStore.getState().setChannelNav({ categoryIndex, itemList })
}
