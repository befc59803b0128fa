import { View } from '../../../kit/focus/primitives'
import type { ImageSlide } from '../items/heroData'
import { HeroBackdrop } from './HeroBackdrop'

type Props = { item: ImageSlide; width: number; height: number }

/** A slide with the operator's own image, instead of a title's image and texts. */
export const SlidePromoVisual = ({ item, width, height }: Props) => (
  <View testID="slide_promo_visual_container" style={{ width, height }}>
    <HeroBackdrop testID="slide_promo_background_container" item={item} gradientType="hero-slide" />
  </View>
)
