import { GradientOverlay } from '../components/gradients/GradientOverlay'
import { Image } from '../components/images/Image'
import type { ListedItem } from '../content/catalogue/contentLists'
import { StyleSheet } from '../focus/primitives'
import { type MediaAsset, useMediaAssetImage } from '../styles/mediaAssetImage'

type Props = { item: ListedItem; width: number; height: number; gradient: 'hero-slider' | 'hero-compact-media' }

/** An item's wide picture, darkened where texts stand. */
export function HeroBackdrop({ item, width, height, gradient }: Props) {
  const sizing = { imageWidth: width, imageHeight: height }
  const image = useMediaAssetImage({ data: item as MediaAsset, sizing, tileType: 'Widescreen' })
  return (
    <>
      <Image
        key={item._id}
        uri={image.getBackdropUrl(sizing) || image.imageUrl}
        style={{ ...StyleSheet.absoluteFill, width, height }}
      />
      <GradientOverlay type={gradient} style={{ width, height }} />
    </>
  )
}
