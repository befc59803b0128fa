// The pictures of the carousel in their frame: the one that shows, and its two neighbours ready beside it.
import { s } from '../../app/layout/sizes'
import { useStickyPerfFlags } from '../../app/performance/performanceFlags'
import { GradientOverlay } from '../../components/gradients/GradientOverlay'
import { StyleSheet, View } from '../../focus/primitives'
import { getGlobalStyles } from '../../styles/globalStyles'
import { type HeroItem, isHeroSlide } from '../items/heroData'
import type { HeroStyling } from '../items/heroStyling'
import { useHeroEpg } from '../items/onAir'
import { BackgroundImage } from '../pictures/BackgroundImage'
import type { BoxSize } from './singleHeroSizes'
import { slideAt } from './useCarousel'

type Props = { items: HeroItem[]; position: number; styling: HeroStyling; box: BoxSize }

const GLIDE_MS = 700
const NEIGHBOUR_SCALE = 0.81

export function GlidingPictures({ items, position, styling, box }: Props) {
  const { heroMode, animationScale } = useStickyPerfFlags()
  const glideMs = heroMode === 'full' ? Math.round(GLIDE_MS * animationScale) : 0
  const itemAt = (offset: number) => items[slideAt(position + offset, items.length)]!
  const rounded = { borderRadius: s(6), overflow: 'hidden' } as const
  const borderColor = getGlobalStyles().getPressable(styling.components?.button?._id).backgroundColor
  return (
    <View testID="helpers_landscape_background_view_container_2" style={[StyleSheet.absoluteFill, rounded]}>
      {(items.length > 1 ? [-1, 0, 1] : [0]).map(offset => (
        <View
          key={position + offset}
          aria-hidden={offset !== 0}
          style={{
            ...StyleSheet.absoluteFill,
            ...rounded,
            transform: `translateX(${offset * 100}%) scale(${offset === 0 ? 1 : NEIGHBOUR_SCALE})`,
            transition: `transform ${glideMs}ms cubic-bezier(0.25, 1, 0.5, 1)`,
            willChange: glideMs > 0 ? 'transform' : undefined,
          }}
        >
          <BackgroundImageBoxed item={itemAt(offset)} box={box} />
        </View>
      ))}
      <GradientOverlay type={isHeroSlide(itemAt(0)) ? 'hero-slide' : 'hero-single'} />
      <View style={[StyleSheet.absoluteFill, rounded, { borderWidth: s(1), borderColor }]} />
    </View>
  )
}

function BackgroundImageBoxed({ item, box }: { item: HeroItem; box: BoxSize }) {
  // An upright box shows a strip of the wide picture, from the side that is free of texts and so holds its motif.
  const width = isHeroSlide(item) ? box.width : Math.max(box.width, (box.height * 16) / 9)
  return (
    <BackgroundImage
      item={item}
      program={useHeroEpg(item)}
      width={width}
      height={box.height}
      aspectRatio={isHeroSlide(item) ? undefined : '16:9'}
      testID={`helpers_landscape_${item._contentType}_image`}
      style={{ marginLeft: (box.width - width) * 0.8 }}
    />
  )
}
