import { getCorrectStoragePrefix } from '../../../base/app/items/storagePrefix'
import { s } from '../../../base/app/layout/sizes'
import { useProviderLogoBarHeight } from '../../../kit/components/badges/ProviderLogoBar'
import { RemoteImage } from '../../../kit/components/images/RemoteImage'
import { TileImage } from '../../../kit/components/images/TileImage'
import { View } from '../../../kit/focus/primitives'
import { getImageStyles } from '../../../kit/styles/elementStyles'
import { isMissingImage } from '../../../kit/styles/mediaAssetImage'
import type { TileItem } from '../props'
import type { Tile } from '../useTile'

function logoUrl({ images, _contentType }: TileItem, role: 'square' | 'logo', width: number) {
  const imageUrl = images?.[role]
  return isMissingImage(imageUrl) ? '' : getCorrectStoragePrefix({ imageUrl, width, contentType: _contentType })
}

/** `side` and `inset` are design units. */
type CornerLogoProps = { item: TileItem; side?: number; inset?: number; testIDPrefix?: string }

export function CornerLogo({ item, side = 40, inset = 5, testIDPrefix = 'widescreen' }: CornerLogoProps) {
  const size = s(side)
  return (
    <View
      testID={`${testIDPrefix}_status_view_container`}
      style={{ position: 'absolute', top: s(inset), left: s(inset) }}
    >
      <TileImage
        uri={logoUrl(item, 'square', size)}
        width={size}
        height={size}
        borderRadius={s(getImageStyles().radius) / 2}
        contentFit="contain"
        disablePlaceholder
        testID={`${testIDPrefix}_channel_image_element`}
      />
    </View>
  )
}

export function TitleLogo({ tile: { data, sizing } }: { tile: Tile }) {
  const bottom = s(10) + useProviderLogoBarHeight(data.provider, sizing)
  const width = sizing.contentWidth / 2
  const uri = logoUrl(data, 'logo', width)
  if (!uri) return null
  return (
    <View testID="widescreen_logo_view_container" style={{ position: 'absolute', left: s(10), bottom }}>
      <RemoteImage key={uri} uri={uri} desiredWidth={width} />
    </View>
  )
}
