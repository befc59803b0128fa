// The data of the TV guide: the channels of a category on one day.
import { useCallback } from 'react'
import { filterAgeRatings } from '../../base/app/items/ageRating'
import { filterChannelsByGenre, getCorrectGenres } from '../../base/app/items/genres'
import { useMemo } from '../../base/app/layout/layoutMemo'
import { useFocusEffect } from '../../base/app/routes/page'
import { usePageState } from '../../base/app/routes/usePageState'
import {
  contentStore,
  getChannelBundles,
  type HydratedBundle,
  type HydratedCategory,
  useContentStore,
} from '../../base/app/stores/contentStore'
import { useProfileStore } from '../../base/app/stores/profileStore'
import { getTranslation } from '../../base/app/texts/texts'
import { isSameCategory } from '../profiles/selection/profileCategories'
import { guideChannelsOfDay } from './guideChannels'
import { channelsCategoriesEpg, searchRows, toSearchQuery } from './guideRows'
import { useGuideDay } from './useGuideDay'

export type TvGuideData = ReturnType<typeof useTvGuideData>

export function useTvGuideData() {
  const { guide, ...day } = useGuideDay()
  const bundle = useContentStore(getChannelBundles)
  const [chosenCategory, setChosenCategory] = usePageState(
    () => categoryAt(contentStore.getState().channelNav.categoryIndex),
    'category',
  )
  const selectedCategoryIndex = currentIndexOf(chosenCategory, bundle)
  const [genre, setGenre] = usePageState(() => '', 'genre')
  const [searchValue, setSearchValue] = usePageState(() => '', 'search')

  // Also sets the category when the guide returns, as playing a channel may change it in the shared navigation state.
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
  const query = toSearchQuery(searchValue)
  const data = useMemo(() => searchRows(rows, query), [rows, query])
  const normalizedData = useMemo(() => guideChannelsOfDay(data, day.selectedDate), [data, day.selectedDate])

  return {
    ...day,
    bundle,
    /** The category's channels, without those that the profile may not see. */
    channels,
    data,
    normalizedData,
    /** Changes with the viewer's selection, but not when new data arrives. */
    selectionKey: `${chosenCategory.index}/${genre}/${query}/${day.dayChoice}`,
    isFiltered: searchValue !== '' || genre !== '',
    selectedCategoryIndex,
    onSelectCategory: (_name: string, index: number) => setChosenCategory(categoryAt(index)),
    genres,
    selectedGenre: genre || getTranslation('all_genres'),
    onSelectGenre: (_name: string, index: number) => setGenre((index > 0 && genres[index]) || ''),
    searchValue,
    setSearchValue,
  }
}

type ChosenCategory = { index: number; category: HydratedCategory | undefined }

const categoryAt = (index: number): ChosenCategory => ({ index, category: getChannelBundles().categories[index] })

/** The current index of a category: another one may have been inserted before it. */
function currentIndexOf({ index, category }: ChosenCategory, { categories }: HydratedBundle): number {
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
