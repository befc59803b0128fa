import { useAppStore } from '../../app/stores/appStore'
import { testID } from '../../app/testId'
import { type DropdownEntry, getMenuItemDisplayName } from '../../components/dropdown/choices'
import { Signpost, type SignpostItem, type SignpostProps } from './Signpost'

/** A category, or a season. */
export type GenreEntry = SignpostItem &
  DropdownEntry & {
    category_id?: string
    /** A category's place among all of its type, also those that the profile doesn't see. */
    index?: number
  }

export function Genre(tile: SignpostProps<GenreEntry>) {
  const type = tile.styling.content?.list?.type ?? ''
  const label = useAppStore(() => getMenuItemDisplayName(type, tile.item))
  return <Signpost tile={tile} kind="genre" label={label} testID={testID('genre', 'tile', tile.item._id ?? label)} />
}
