import { useAppStore } from '../../app/stores/appStore'
import { testID } from '../../app/testId'
import { getTranslation } from '../../app/texts/texts'
import { NavigationTile, type NavigationTileItem, type NavigationTileProps } from './NavigationTile'

export type MenuTileEntry = NavigationTileItem & { name: string; overrides?: Partial<Record<string, string>> }

export function Menu(tile: NavigationTileProps<MenuTileEntry>) {
  const { _id, name } = tile.item
  // A menu that the operator calls otherwise has that name here too, unless the tile brings its own.
  const label = useAppStore(({ selectedLanguage: language, application: { menus = [], extramenus = [] } }) => {
    const named = [tile.item, ...menus, ...extramenus].find(menu => menu.name === name && menu.overrides?.[language])
    return named?.overrides?.[language] ?? getTranslation(name)
  })
  return <NavigationTile tile={tile} kind="menu" label={label} testID={testID('menu', 'tile', _id ?? name)} />
}
