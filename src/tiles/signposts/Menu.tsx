import { useAppStore } from '../../app/stores/appStore'
import { testID } from '../../app/testId'
import { getTranslation } from '../../app/texts/texts'
import { Signpost, type SignpostItem, type SignpostProps } from './Signpost'

export type MenuTileEntry = SignpostItem & { name: string }

export function Menu(tile: SignpostProps<MenuTileEntry>) {
  const { _id, name } = tile.item
  const label = useAppStore(() => getTranslation(name))
  return <Signpost tile={tile} kind="menu" label={label} testID={testID('menu', 'tile', _id ?? name)} />
}
