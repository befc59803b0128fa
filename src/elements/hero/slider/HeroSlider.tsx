// The `sliders` and `sleeks` heroes in landscape orientation, which are as wide as the window.
import { useRef } from 'react'
import { isWebTV } from '../../../base/app/device/platform'
import { useContentLeftOffset } from '../../../base/app/layout/contentInsets'
import { useNavigationClearance } from '../../../base/app/layout/navigationClearance'
import { s } from '../../../base/app/layout/sizes'
import { useRealDimensions } from '../../../base/app/layout/windowDimensions'
import { useStickyPerfFlags } from '../../../base/app/performance/performanceFlags'
import { FadeIn } from '../../../kit/components/FadeIn'
import { FocusGroup } from '../../../kit/focus/FocusGroup'
import { BLOCKED_DIRECTION } from '../../../kit/focus/focusKeys'
import { StyleSheet, View } from '../../../kit/focus/primitives'
import { ScrollTarget } from '../../../kit/focus/scrolling/scrollHints'
import { useLacksButtons } from '../buttons/heroButtons'
import { LandscapeButtonRow } from '../buttons/LandscapeButtonRow'
import { HeroBase, type SlidesProps } from '../HeroBase'
import { getHeroFrameHeight } from '../heights'
import { type HeroItem, isImageSlide } from '../items/heroData'
import { heroProgram } from '../items/heroProgram'
import type { HeroProps } from '../props'
import { fadeOutButtons, useButtonFade } from '../swiper/buttonFade'
import { Paging, SWIPER_PAGINATION_KEY } from '../swiper/Paging'
import { Swiper } from '../swiper/Swiper'
import { useSlideFocus } from '../swiper/useSlideFocus'
import { useGlideDuration, useSwiperCore } from '../swiper/useSwiperCore'
import { LandscapeSlide, type SliderLook } from './LandscapeSlide'

/**
 * `HeroBase` calls the function with the slides' props, and `look` is added to them. It selects
 * the meta row, the gradient and the test ids, while positions, focus and movement are the same
 * for both heroes.
 */
export const HeroSlider = (props: HeroProps) => (
  <HeroBase {...props}>{slides => <Slides {...slides} look="slider" />}</HeroBase>
)

export const HeroSleek = (props: HeroProps) => (
  <HeroBase {...props}>{slides => <Slides {...slides} look="sleek" />}</HeroBase>
)

/** The lower edge of the buttons, as a share of `getHeroFrameHeight`. */
const BUTTONS_END = 0.65
/** The lowest position of the lower edge of `Paging`, as a share of `getHeroFrameHeight`. */
const DOTS_END = 0.8
/**
 * Applies only where slides are swapped, and only in the `full` hero mode. In other modes the fade
 * takes 0 ms.
 */
const SWAP_FADE_MS = 500

/**
 * The position in `core` decides which item is shown. The buttons and dots exist once, outside the
 * moving slides, and are rendered again for the current item after each change.
 */
function Slides(props: SlidesProps & { look: SliderLook }) {
  const { items, styling, actions, time, isFrozen, look, height, nextFocusUp, nextFocusDown, onFocus } = props
  const { hasPreferredFocus = true, focusKey = 'swiper-focus-group', coveredHeight = 0 } = props
  const { width } = useRealDimensions()
  // Shared by the texts and the buttons, so that they line up.
  const left = useContentLeftOffset()
  // The dots are centred in the space beside the menu, not in the whole window.
  const menuWidth = useNavigationClearance().left
  const fadeMs = useStickyPerfFlags().heroMode === 'full' ? SWAP_FADE_MS : 0
  const glideMs = useGlideDuration()
  // Web televisions replace the slide without moving it, because many of them are too slow to move large images.
  const swaps = isWebTV()
  const count = items.length
  const buttons = useRef<HTMLDivElement>(null)
  // An automatic change waits until this fade has finished. A promotion has no buttons, so the ref
  // is null, no animation is returned and the slide changes at once.
  const leadIn = swaps ? undefined : () => fadeOutButtons(buttons.current)
  // A slide is as wide as the window, so one step moves the ring by `width`. With a duration of 0,
  // the position changes without an animation.
  const core = useSwiperCore({ items, elementWidth: width, glideMs: swaps ? 0 : glideMs, isFrozen, leadIn })
  // The keys must be the ones given to the `FocusGroup` and to `Paging` below, because the hook
  // compares the focused key with them. No `advanceKey` is passed, so only Left and Right on the
  // dots change the slide by key.
  useSlideFocus(core, { buttons, hasPreferredFocus, buttonsKey: focusKey, dotsKey: SWIPER_PAGINATION_KEY })
  // Must get the position, because its change also cancels the lead-in fade, which would otherwise
  // keep the buttons faded. The constant 0 never changes, so swapped slides leave the buttons
  // visible.
  useButtonFade(buttons, swaps ? 0 : core.position, glideMs)

  // Needs at least one item: the index in an empty list would be NaN.
  const item = items[core.index]!
  const program = heroProgram(item, time)
  const isPromotion = isImageSlide(item)
  // Without buttons, the dots get the focus, so they are shown even for a single slide.
  const lacksButtons = useLacksButtons(item, styling, program, time)
  const hasDots = count > 1 || lacksButtons
  // Measured from the top of the hero. For a frame height of 1000 and a `height` of 900, the
  // buttons end at 650, which the style below turns into a `bottom` of 250.
  const buttonsEnd = BUTTONS_END * getHeroFrameHeight()
  // Keeps the dots above the covered part. With a frame height of 1000, a `height` of 900 and 200
  // covered, they end at 700 instead of 800.
  const dotsEnd = Math.min(DOTS_END * getHeroFrameHeight(), height - coveredHeight)
  // Takes the item as a parameter because `Swiper` also renders the neighbours. The texts end
  // above the lower edge of the buttons, which leaves room for the button row.
  const slide = (shown: HeroItem) => (
    <LandscapeSlide {...{ item: shown, styling, time, look, width, height, left }} textsEnd={buttonsEnd - s(60)} />
  )
  // `core.root` has to enclose the slides, buttons and dots, because the focus counts as inside
  // the hero only within it. `pan-y` leaves vertical scrolling to the browser and horizontal drags
  // to `core.pan`. The key of `FadeIn` changes only between a title and a promotion, so a swap
  // from one title to another doesn't mount it again.
  return (
    <ScrollTarget scrollTarget={0}>
      <View
        {...core.pan}
        ref={core.root}
        testID="slider_landscape_main_view_container"
        style={{ width, height, overflow: 'hidden', touchAction: 'pan-y' }}
      >
        <View testID={swaps ? 'swiper_swap_view_container' : 'swiper_index_tv_view_container'} style={{ flex: 1 }}>
          {swaps ? (
            <FadeIn key={String(isPromotion)} duration={fadeMs} style={StyleSheet.absoluteFill}>
              {slide(item)}
            </FadeIn>
          ) : (
            <Swiper items={items} core={core} renderSlide={slide} />
          )}
        </View>
        {!isPromotion && (
          <FocusGroup
            ref={buttons}
            testID={`${look}_landscape_button_row_view_container`}
            focusKey={focusKey}
            nextFocusUp={nextFocusUp}
            nextFocusDown={hasDots ? SWIPER_PAGINATION_KEY : nextFocusDown}
            nextFocusLeft="side-menu"
            trapFocusRight
            onFocus={() => {
              // On televisions, the slides change automatically only while the focus is on the
              // buttons, so the blur handler stops the timeout. On other devices both calls do
              // nothing.
              core.autoPlay.setOnButtons(true)
              onFocus?.()
            }}
            onBlur={() => core.autoPlay.setOnButtons(false)}
            style={{ position: 'absolute', left, right: left, bottom: height - buttonsEnd }}
          >
            <LandscapeButtonRow {...{ item, program, time, styling, actions }} />
          </FocusGroup>
        )}
        {hasDots && (
          <View
            pointerEvents="box-none"
            style={{ position: 'absolute', left: menuWidth, right: 0, top: dotsEnd - s(20) }}
          >
            <Paging
              core={core}
              items={items}
              name={['swiper', swaps ? 'webtv' : 'tv', 'pagination']}
              focusKey={SWIPER_PAGINATION_KEY}
              nextFocusUp={
                isPromotion && count > 1
                  ? BLOCKED_DIRECTION
                  : ['btn-main', 'purchase_option', focusKey, nextFocusUp ?? 'top-menu'].flat()
              }
              nextFocusDown={nextFocusDown}
              onFocus={onFocus}
            />
          </View>
        )}
      </View>
    </ScrollTarget>
  )
}
