// The heroes in portrait orientation: tall cards that the viewer swipes.
import { useDeferredValue } from 'react'
import { useNavigationClearance } from '../../../base/app/layout/navigationClearance'
import { s } from '../../../base/app/layout/sizes'
import { useRealDimensions } from '../../../base/app/layout/windowDimensions'
import { GradientOverlay } from '../../../kit/components/gradients/GradientOverlay'
import { View } from '../../../kit/focus/primitives'
import { HeroBase, type SlidesProps } from '../HeroBase'
import { getHeroLogoRowReserve, HERO_SIDE_GAP, isSplitNavigator } from '../heights'
import type { HeroProps } from '../props'
import { Paging, SWIPER_PAGINATION_KEY } from '../swiper/Paging'
import { Swiper } from '../swiper/Swiper'
import { useSlideFocus } from '../swiper/useSlideFocus'
import { useGlideDuration, useIsCarouselAutoPlayEnabled, useSwiperCore } from '../swiper/useSwiperCore'
import { ButtonRowTop } from './ButtonRowTop'
import { HeroBackgroundCrossfade } from './HeroBackgroundCrossfade'
import { type CardLook, PortraitCard } from './PortraitCard'

export const HeroSinglePortrait = (props: HeroProps) => <PortraitHero {...props} look="single" />
export const HeroSliderPortrait = (props: HeroProps) => <PortraitHero {...props} look="slider" />
export const HeroSleekPortrait = (props: HeroProps) => <PortraitHero {...props} look="sleek" />

const PortraitHero = ({ look, ...props }: HeroProps & { look: CardLook }) => (
  <HeroBase {...props}>{slides => <Cards {...slides} look={look} />}</HeroBase>
)

const SLIDER_SIDE_GAP = 11
const NEIGHBOUR_SCALE = 0.91
const CARD_GAP = 8

function useCardSizes(look: CardLook, availableHeight: number) {
  const window = useRealDimensions()
  const clearance = useNavigationClearance()
  const availableWidth = window.width - clearance.left
  const gap = Math.round(s(look === 'slider' ? SLIDER_SIDE_GAP : HERO_SIDE_GAP))
  const width = availableWidth - 2 * gap
  const reserve = s(15) + getHeroLogoRowReserve()
  const top = Math.round(clearance.top + reserve)
  const maxHeight = Math.min((availableWidth - 2 * s(SLIDER_SIDE_GAP)) * 1.5, window.height * 0.8 - reserve - s(30))
  return {
    window,
    clearance,
    card: {
      width,
      height: Math.floor(
        look === 'single' ? availableHeight - top - s(CARD_GAP) : Math.min(maxHeight, availableHeight - top),
      ),
    },
    cardMargins: { marginTop: top, marginLeft: clearance.left + gap },
    // The single hero shows the edges of the neighbouring cards.
    elementWidth:
      look === 'single' ? (width * (1 + NEIGHBOUR_SCALE)) / 2 + s(CARD_GAP) : width + gap + clearance.left + 1,
  }
}

function Cards(props: SlidesProps & { look: CardLook }) {
  const { items, styling, actions, time, isFrozen, look, height, nextFocusDown } = props
  const { window, clearance, card, cardMargins, elementWidth } = useCardSizes(look, height)
  const isSingle = look === 'single'
  const count = items.length
  const carouselAutoPlays = useIsCarouselAutoPlayEnabled()
  const autoPlays = !isSingle || carouselAutoPlays
  const core = useSwiperCore({ items, elementWidth, glideMs: useGlideDuration(), isFrozen, autoPlays })
  // The background may render later, because it must not delay the first frame of the slide animation.
  const backdropItem = useDeferredValue(items[core.index]!)
  // For keyboards: the arrow keys change the slide while the dots have the focus.
  useSlideFocus(core, { hasPreferredFocus: false, buttonsKey: SWIPER_PAGINATION_KEY, dotsKey: SWIPER_PAGINATION_KEY })
  return (
    <View
      {...core.pan}
      ref={core.root}
      testID={`${isSingle ? 'single' : 'slider'}_landscape_main_view_container`}
      style={{ width: window.width, height, overflow: 'hidden', touchAction: 'var(--pan-y, pan-y)' }}
    >
      <HeroBackgroundCrossfade item={backdropItem} time={time} fadeDurationMs={isSingle ? 700 : 500} />
      <GradientOverlay type="hero" />
      {!isSplitNavigator() && <ButtonRowTop top={clearance.top} left={cardMargins.marginLeft} />}
      <View testID="slider_landscape_swiper_view_container" style={[card, cardMargins]}>
        <Swiper
          items={items}
          core={core}
          neighbourScale={isSingle ? NEIGHBOUR_SCALE : undefined}
          renderSlide={(item, isCurrent) => (
            <PortraitCard {...{ item, styling, actions, time, look, isCurrent }} {...card} />
          )}
        />
        {!isSingle && count > 1 && (
          <Paging
            core={core}
            items={items}
            name={['swiper', 'tv', 'pagination']}
            focusKey={SWIPER_PAGINATION_KEY}
            nextFocusDown={nextFocusDown}
            style={{ position: 'absolute', bottom: s(4) }}
          />
        )}
      </View>
    </View>
  )
}
