// The dropdowns of a guide.
import dayjs from 'dayjs'
import { getCorrectCategories } from '../../../base/app/items/itemNames'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { Dropdown } from '../../../kit/components/dropdown/Dropdown'
import { getGlobalStyles } from '../../../kit/styles/globalStyles'
import type { TvGuideData } from '../../../services/epg/useTvGuideData'

export const DAY_SELECTOR_KEY = 'tv-guide-day-selector'
export const CATEGORY_SELECTOR_KEY = 'tv-guide-category-selector'

type Props = {
  guide: TvGuideData
  styling: { components?: { dropdown?: { _id?: string } } }
  width: number
  /** Maximum height of the open list. */
  height?: number
  hasPreferredFocus?: boolean
}

const dropdownProps = ({ guide, styling, width, height, hasPreferredFocus }: Props, focusKey: string) => ({
  styling: getGlobalStyles().getDropdown(styling.components?.dropdown?._id),
  width,
  // Leaves space for the entries, which may be wider than the closed dropdown if the text is enlarged.
  menuWidth: Math.max(width, 13 * getFontSize('text-base')),
  height,
  disabled: !guide.loaded,
  focusOptions: { focusKey, hasPreferredFocus },
})

export const DaySelector = (props: Props) => (
  <Dropdown
    {...dropdownProps(props, DAY_SELECTOR_KEY)}
    type="Dates"
    dataIn={props.guide.dates}
    value={dayjs(props.guide.selectedDate).format('ll')}
    setSelection={props.guide.onSelectDate}
  />
)

export function CategorySelector(props: Props) {
  const { bundle, selectedCategoryIndex, onSelectCategory } = props.guide
  const categories = getCorrectCategories(bundle)
  return (
    <Dropdown
      {...dropdownProps(props, CATEGORY_SELECTOR_KEY)}
      type="Categories"
      dataIn={categories}
      value={categories[selectedCategoryIndex]?.name}
      setSelection={onSelectCategory}
    />
  )
}

export const GenreSelector = (props: Props) => (
  <Dropdown
    {...dropdownProps(props, 'tv-guide-genre-selector')}
    type="Genres"
    dataIn={props.guide.genres}
    value={props.guide.selectedGenre}
    setSelection={props.guide.onSelectGenre}
  />
)
