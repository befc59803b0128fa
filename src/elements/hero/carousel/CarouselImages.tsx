import { s } from '../../../base/app/layout/sizes'
import { GradientOverlay } from '../../../kit/components/gradients/GradientOverlay'
import { type Style, StyleSheet, View } from '../../../kit/focus/primitives'
import { getGlobalStyles } from '../../../kit/styles/globalStyles'
import { BackgroundImage } from '../images/BackgroundImage'
import { WideHeroSquareArtwork } from '../images/SquareArtwork'
import { type HeroItem, isImageSlide } from '../items/heroData'
import { heroProgram } from '../items/heroProgram'
import type { HeroStyling } from '../items/heroStyling'
import { Swiper } from '../swiper/Swiper'
import type { SwiperCore } from '../swiper/useSwiperCore'
import type { BoxSize } from './singleHeroSizes'

type Props = { items: HeroItem[]; core: SwiperCore; styling: HeroStyling; time: number; box: BoxSize }

const NEIGHBOUR_SCALE = 0.81

export function CarouselImages({ items, core, styling, time, box }: Props) {
  const rounded = { borderRadius: s(6), overflow: 'hidden' } as const
  const borderColor = getGlobalStyles().getPressable(styling.components?.button?._id).backgroundColor
  return (
    <View testID="helpers_landscape_background_view_container_2" style={[StyleSheet.absoluteFill, rounded]}>
      <Swiper
        items={items}
        core={core}
        neighbourScale={NEIGHBOUR_SCALE}
        renderSlide={item => <BackgroundImageBoxed item={item} time={time} box={box} style={rounded} />}
      />
      <GradientOverlay type={isImageSlide(items[core.index]!) ? 'hero-slide' : 'hero-single'} />
      <View style={[StyleSheet.absoluteFill, rounded, { borderWidth: s(1), borderColor }]} />
    </View>
  )
}

type BoxedProps = { item: HeroItem; time: number; box: BoxSize; style: Style }

function BackgroundImageBoxed({ item, time, box, style }: BoxedProps) {
  return (
    <>
      <BackgroundImage
        {...box}
        item={item}
        program={heroProgram(item, time)}
        aspectRatio={isImageSlide(item) ? undefined : '16:9'}
        testID={`helpers_landscape_${item._contentType}_image`}
        style={style}
      />
      <WideHeroSquareArtwork item={item} height={box.height} />
    </>
  )
}
