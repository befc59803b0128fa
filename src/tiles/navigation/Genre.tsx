import { useAppStore } from '../../app/stores/appStore'
import { testID } from '../../app/testId'
import { type DropdownEntry, getMenuItemDisplayName } from '../../components/dropdown/choices'
import { NavigationTile, type NavigationTileItem, type NavigationTileProps } from './NavigationTile'

/** A category, or a season. */
export type GenreEntry = NavigationTileItem &
  DropdownEntry & {
    category_id?: string
    /** A category's place among all of its type, also those that the profile doesn't see. */
    index?: number
  }

export function Genre(tile: NavigationTileProps<GenreEntry>) {
  const type = tile.styling.content?.list?.type ?? ''
  const label = useAppStore(() => getMenuItemDisplayName(type, tile.item))
  return (
    <NavigationTile tile={tile} kind="genre" label={label} testID={testID('genre', 'tile', tile.item._id ?? label)} />
  )
}
