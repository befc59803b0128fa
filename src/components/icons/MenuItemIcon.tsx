// The icon of a menu entry: the operator's picture, else a glyph.
import { testID } from '../../app/testId'
import { getMenuImageUrl, isSvgUrl, menuImageAddress } from '../../menus/service/menuImages'
import { Image } from '../images/Image'
import { Icon } from './Icon'
import { getMenuIcon } from './menuGlyphs'
import { RemoteSVG } from './RemoteSVG'

type Props = { menu: string; size: number; color?: string; showFallback?: boolean }

export function MenuItemIcon({ menu, size, color, showFallback = true }: Props) {
  const url = getMenuImageUrl(menu)
  if (!url) return showFallback ? <Icon icon={getMenuIcon(menu)} size={size} color={color} /> : null
  const uri = menuImageAddress(url)
  const box = { width: size, height: size }
  if (!isSvgUrl(url)) return <Image uri={uri} contentFit="contain" testID={testID('menu', menu, 'logo')} style={box} />
  return <RemoteSVG uri={uri} {...box} fill={color} testID={testID('menu', menu, 'icon')} />
}
