// What every form of the TV guide lists: the channels of a category on a day, narrowed by age, genre and search.
import { useCallback } from 'react'
import { filterAgeRatings } from '../../app/items/ageRating'
import { filterChannelsByGenre, getCorrectGenres } from '../../app/items/genres'
import { useMemo } from '../../app/layout/layoutMemo'
import { useFocusEffect } from '../../app/routes/page'
import { usePageState } from '../../app/routes/usePageState'
import {
  contentStore,
  getChannelBundles,
  type HydratedBundle,
  type HydratedCategory,
  useContentStore,
} from '../../app/stores/contentStore'
import { useProfileStore } from '../../app/stores/profileStore'
import { getTranslation } from '../../app/texts/texts'
import { isSameCategory } from '../../profiles/service/selection/profileCategories'
import { channelsCategoriesEpg, searchQuery, searchRows } from './guideRows'
import { normalizeRows } from './normalizeRows'
import { useGuideDay } from './useGuideDay'

export type TvGuideData = ReturnType<typeof useTvGuideData>

export function useTvGuideData() {
  const { guide, ...day } = useGuideDay()
  const bundle = useContentStore(getChannelBundles)
  const [chosen, setChosen] = usePageState(
    () => categoryAt(contentStore.getState().channelNav.categoryIndex),
    'category',
  )
  const selectedCategoryIndex = placeOf(chosen, bundle)
  const [genre, setGenre] = usePageState(() => '', 'genre')
  const [searchValue, setSearchValue] = usePageState(() => '', 'search')

  // Playing a channel may move the channels' category: a guide that comes back has its own again.
  useFocusEffect(useCallback(() => enterCategory(selectedCategoryIndex), [selectedCategoryIndex]))

  const items = bundle.categories[selectedCategoryIndex]?.items
  const age = useProfileStore(state => state.currentProfile.parental?.index)
  // biome-ignore lint/correctness/useExhaustiveDependencies: the filter reads the profile's age from its store
  const channels = useMemo(() => filterAgeRatings(items), [items, age])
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
    selectionKey: `${chosen.index}/${genre}/${query}/${day.dayChoice}`,
    isNarrowed: searchValue !== '' || genre !== '',
    selectedCategoryIndex,
    onSelectCategory: (_name: string, index: number) => setChosen(categoryAt(index)),
    genres,
    selectedGenre: genre || getTranslation('all_genres'),
    onSelectGenre: (_name: string, index: number) => setGenre((index > 0 && genres[index]) || ''),
    searchValue,
    setSearchValue,
  }
}

type ChosenCategory = { index: number; category: HydratedCategory | undefined }

const categoryAt = (index: number): ChosenCategory => ({ index, category: getChannelBundles().categories[index] })

/** By now another device may have put a category before it. */
function placeOf({ index, category }: ChosenCategory, { categories }: HydratedBundle): number {
  if (!category || isSameCategory(category, categories[index])) return index
  return Math.max(
    0,
    categories.findIndex(one => isSameCategory(one, category)),
  )
}

function enterCategory(categoryIndex: number): void {
  const itemList = filterAgeRatings(getChannelBundles().categories[categoryIndex]?.items)
  contentStore.getState().setChannelNav({ categoryIndex, itemList })
}
