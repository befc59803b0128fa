/*
 * Shows a navigation tile for a menu entry, labelled in the selected language. The label is the
 * override of the first matching entry, or else the translation of the entry's name.
 */
import { useAppStore } from '../../../base/app/stores/appStore'
import { testID } from '../../../base/app/testId'
import { getTranslation } from '../../../base/app/texts/texts'
import { NavigationTile, type NavigationTileItem, type NavigationTileProps } from './NavigationTile'

export type MenuTileEntry = NavigationTileItem & { name: string; overrides?: Partial<Record<string, string>> }

export function Menu(tile: NavigationTileProps<MenuTileEntry>) {
  const { _id, name } = tile.item
  // The tile's own label comes first, then that of the menu.
  const label = useAppStore(({ selectedLanguage: language, application: { menus = [], extramenus = [] } }) => {
    // An entry with no override in this language is passed over, so a menu of the same name can
    // still supply one.
    const renamedEntry = [tile.item, ...menus, ...extramenus].find(
      menu => menu.name === name && menu.overrides?.[language],
    )
    return renamedEntry?.overrides?.[language] ?? getTranslation(name)
  })
  return <NavigationTile tile={tile} kind="menu" label={label} testID={testID('menu', 'tile', _id ?? name)} />
}
