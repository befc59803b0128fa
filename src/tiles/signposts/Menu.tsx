import { useAppStore } from '../../app/stores/appStore'
import { testID } from '../../app/testId'
import { getTranslation } from '../../app/texts/texts'
import { Signpost, type SignpostItem, type SignpostProps } from './Signpost'

export type MenuTileEntry = SignpostItem & { name: string; overrides?: Partial<Record<string, string>> }

export function Menu(tile: SignpostProps<MenuTileEntry>) {
  const { _id, name } = tile.item
  // A menu that the operator calls otherwise has that name here too, unless the tile brings its own.
  const label = useAppStore(({ selectedLanguage: language, application: { menus = [], extramenus = [] } }) => {
    const named = [tile.item, ...menus, ...extramenus].find(menu => menu.name === name && menu.overrides?.[language])
    return named?.overrides?.[language] ?? getTranslation(name)
  })
  return <Signpost tile={tile} kind="menu" label={label} testID={testID('menu', 'tile', _id ?? name)} />
}
