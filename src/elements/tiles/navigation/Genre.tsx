import { useAppStore } from '../../../base/app/stores/appStore'
import { testID } from '../../../base/app/testId'
import { type DropdownEntry, getMenuItemDisplayName } from '../../../kit/components/dropdown/choices'
import { NavigationTile, type NavigationTileItem, type NavigationTileProps } from './NavigationTile'

/** The item of a genre tile: a category or a season. */
export type GenreEntry = NavigationTileItem &
  DropdownEntry & {
    category_id?: string
    /** The category's index among those of its type, including hidden ones. */
    index?: number
  }

export function Genre(tile: NavigationTileProps<GenreEntry>) {
  const type = tile.styling.content?.list?.type ?? ''
  const label = useAppStore(() => getMenuItemDisplayName(type, tile.item))
  return (
    <NavigationTile tile={tile} kind="genre" label={label} testID={testID('genre', 'tile', tile.item._id ?? label)} />
  )
}
