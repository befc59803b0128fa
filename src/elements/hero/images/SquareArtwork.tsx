import { getCorrectStoragePrefix } from '../../../base/app/items/storagePrefix'
import { useAppStore } from '../../../base/app/stores/appStore'
import { isSubItemData } from '../../../base/schemas/subItem'
import { Image } from '../../../kit/components/images/Image'
import type { Style } from '../../../kit/focus/primitives'
import { type HeroItem, isImageSlide } from '../items/heroData'

type Props = { image: string; type: string; side: number; style: Style }

/** Square artwork over the blurred background, for items without an image in the hero's format. */
export function SquareArtwork({ image, type, side, style }: Props) {
  const borderRadius = useAppStore(state => state.application.theme?.images?.radius ?? 0)
  return (
    <Image
      testID="hero_portrait_square_overlay_container"
      uri={getCorrectStoragePrefix({ imageUrl: image, width: side, contentType: type, aspectRatio: '1:1' })}
      style={[{ position: 'absolute', width: side, height: side, borderRadius }, style]}
    />
  )
}

/** `SquareArtwork` for wide heroes, if the item has no wide image. */
export function WideHeroSquareArtwork({ item, height }: { item: HeroItem; height: number }) {
  // The square image of a song or episode isn't repeated here, because most heroes show it with the texts.
  if (isImageSlide(item) || isSubItemData(item) || item._contentType === 'Channels') return null
  const { background, widescreen, square } = item.images ?? {}
  if (background || widescreen || !square) return null
  const position = { top: 0.14 * height, right: 0.14 * height }
  return <SquareArtwork image={square} type={item._contentType} side={Math.round(0.46 * height)} style={position} />
}
