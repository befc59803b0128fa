// The icon of a menu entry: the operator's image or, unless `showFallback` is false, a default icon.
import { useEffect, useState } from 'react'
import { testID } from '../../../base/app/testId'
import { onReachable } from '../../../base/host/reachability'
import { encodeMenuImageUrl, getMenuImageUrl, isSvgUrl } from '../../../services/menus/images'
import { Image } from '../images/Image'
import { Icon } from './Icon'
import { getMenuIcon } from './menuGlyphs'
import { RemoteSVG } from './RemoteSVG'

type Props = { menu: string; size: number; color?: string; showFallback?: boolean }

export function MenuItemIcon({ menu, size, color, showFallback = true }: Props) {
  const url = getMenuImageUrl(menu)
  // An image that couldn't be loaded counts as missing.
  const [failedUrl, setFailedUrl] = useState<string>()
  useEffect(() => onReachable(() => setFailedUrl(undefined)), [])
  if (!url || url === failedUrl)
    return showFallback ? <Icon icon={getMenuIcon(menu)} size={size} color={color} /> : null
  const uri = encodeMenuImageUrl(url)
  const box = { width: size, height: size }
  const onError = () => setFailedUrl(url)
  if (isSvgUrl(url))
    return <RemoteSVG uri={uri} {...box} fill={color} testID={testID('menu', menu, 'icon')} onError={onError} />
  return <Image uri={uri} contentFit="contain" testID={testID('menu', menu, 'logo')} style={box} onError={onError} />
}
