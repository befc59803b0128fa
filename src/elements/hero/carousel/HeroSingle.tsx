// A hero that shows its images in a box, behind texts and buttons that don't move.
import { useRef } from 'react'
import { useNavigationClearance } from '../../../base/app/layout/navigationClearance'
import { s } from '../../../base/app/layout/sizes'
import { useRealDimensions } from '../../../base/app/layout/windowDimensions'
import { a11yProps } from '../../../base/app/testId'
import { FocusGroup } from '../../../kit/focus/FocusGroup'
import { FocusPressable } from '../../../kit/focus/FocusPressable'
import { View } from '../../../kit/focus/primitives'
import { ScrollTarget } from '../../../kit/focus/scrolling/scrollHints'
import { LandscapeButtonRow } from '../buttons/LandscapeButtonRow'
import { HeroBase, type SlidesProps } from '../HeroBase'
import { isImageSlide } from '../items/heroData'
import { heroProgram } from '../items/heroProgram'
import type { HeroProps } from '../props'
import { Paging } from '../swiper/Paging'
import { useSlideFocus } from '../swiper/useSlideFocus'
import { useGlideDuration, useIsCarouselAutoPlayEnabled, useSwiperCore } from '../swiper/useSwiperCore'
import { CarouselImages } from './CarouselImages'
import { SlideTexts } from './SlideTexts'
import { getHeroBoxSideGap, getSingleHeroBoxSize, getSingleHeroPagingTopGap, getSingleHeroTop } from './singleHeroSizes'
import {
  CAROUSEL_ADVANCE_FOCUS_KEY,
  CAROUSEL_FOCUS_KEY,
  CAROUSEL_PAGING_FOCUS_KEY,
  mainButtonKey,
  slideButtonsKey,
  slideKeySuffix,
} from './slideKeys'

export const HeroSingle = (props: HeroProps) => <HeroBase {...props}>{slides => <Carousel {...slides} />}</HeroBase>

function Carousel(props: SlidesProps) {
  const {
    items,
    styling,
    actions,
    time,
    isFrozen,
    hasPreferredFocus = true,
    nextFocusUp,
    nextFocusDown,
    onFocus,
  } = props
  const { top } = useNavigationClearance()
  const { width } = useRealDimensions()
  const box = getSingleHeroBoxSize()
  const padding = { paddingTop: getSingleHeroTop(top), paddingLeft: width - box.width - s(getHeroBoxSideGap()) }
  const count = items.length
  const autoPlays = useIsCarouselAutoPlayEnabled()
  const core = useSwiperCore({ items, elementWidth: box.width, glideMs: useGlideDuration(), isFrozen, autoPlays })
  const { index, root, pan, autoPlay } = core
  const buttons = useRef<HTMLDivElement>(null)
  useSlideFocus(core, {
    buttons,
    hasPreferredFocus,
    buttonsKey: slideButtonsKey(index),
    dotsKey: CAROUSEL_PAGING_FOCUS_KEY,
    advanceKey: CAROUSEL_ADVANCE_FOCUS_KEY,
  })
  const item = items[index]!
  const program = heroProgram(item, time)
  return (
    <View testID="single_landscape_main_view_container" style={{ width: '100%', ...padding }}>
      <ScrollTarget scrollTarget={0}>
        <View ref={root} testID="single_landscape_carousel_view_container" style={{ width: box.width }}>
          <FocusGroup
            {...pan}
            testID="single_landscape_view_container"
            focusKey={CAROUSEL_FOCUS_KEY}
            destinations={[slideButtonsKey(index), CAROUSEL_PAGING_FOCUS_KEY]}
            nextFocusUp={nextFocusUp}
            nextFocusDown={CAROUSEL_PAGING_FOCUS_KEY}
            nextFocusLeft="side-menu"
            onFocus={() => {
              autoPlay.setOnButtons(true)
              onFocus?.()
            }}
            onBlur={() => autoPlay.setOnButtons(false)}
            style={{ ...box, padding: s(28), justifyContent: 'flex-end', touchAction: 'pan-y' }}
          >
            <CarouselImages {...{ items, core, styling, time, box }} />
            {!isImageSlide(item) && (
              <>
                <SlideTexts {...{ item, program, time, styling, box }} />
                <View>
                  <FocusGroup
                    ref={buttons}
                    testID="single_landscape_button_view_container"
                    focusKey={slideButtonsKey(index)}
                    nextFocusUp={nextFocusUp}
                    nextFocusDown={CAROUSEL_PAGING_FOCUS_KEY}
                    nextFocusRight={CAROUSEL_ADVANCE_FOCUS_KEY}
                    trapFocusRight={count < 2}
                  >
                    <LandscapeButtonRow
                      item={item}
                      program={program}
                      time={time}
                      styling={styling}
                      actions={actions}
                      focusKeySuffix={slideKeySuffix(index)}
                    />
                  </FocusGroup>
                  {count > 1 && <AdvanceTarget />}
                </View>
              </>
            )}
          </FocusGroup>
          <Paging
            items={items}
            core={core}
            name={['hero', 'carousel_paging', 'button']}
            focusKey={CAROUSEL_PAGING_FOCUS_KEY}
            nextFocusUp={[mainButtonKey(index), slideButtonsKey(index), nextFocusUp ?? 'top-menu'].flat()}
            nextFocusDown={nextFocusDown}
            onFocus={onFocus}
            style={{ marginTop: getSingleHeroPagingTopGap() }}
          />
        </View>
      </ScrollTarget>
    </View>
  )
}

/** An invisible target after the last button, through which an arrow key can show the next slide. */
function AdvanceTarget() {
  const { testID, accessibilityLabel } = a11yProps(['hero', 'carousel_advance', 'button'])
  return (
    <FocusPressable
      testID={testID}
      accessibilityLabel={accessibilityLabel}
      disableFocusOnMouseOver
      focusOptions={{ focusKey: CAROUSEL_ADVANCE_FOCUS_KEY, isPlaceholder: true }}
      style={{ position: 'absolute', top: 0, right: 0, bottom: 0, width: s(2), pointerEvents: 'none' }}
    />
  )
}
