// A hero whose titles follow each other in a box. Only the pictures glide: texts and buttons lie still above them, so the
// focus has a place in every frame.
import { useEffect, useEffectEvent } from 'react'
import { useNavigationClearance } from '../../app/layout/navigationClearance'
import { s } from '../../app/layout/sizes'
import { useOrientation, useRealDimensions } from '../../app/layout/windowDimensions'
import { a11yProps } from '../../app/testId'
import { usePressGates } from '../../commerce/usePressGates'
import { FocusGroup } from '../../focus/FocusGroup'
import { FocusPressable } from '../../focus/FocusPressable'
import { getLastDirection } from '../../focus/focus'
import { usePan } from '../../focus/moving/usePan'
import { View } from '../../focus/primitives'
import { ScrollTarget } from '../../focus/scrolling/scrollHints'
import { heroActions } from '../buttons/heroActions'
import { LandscapeButtonRow } from '../buttons/LandscapeButtonRow'
import type { HeroProps } from '../heroProps'
import { type HeroItem, isHeroSlide, useHeroData } from '../items/heroData'
import type { HeroStyling } from '../items/heroStyling'
import { useHeroEpg } from '../items/onAir'
import { GlidingPictures } from './GlidingPictures'
import { Paging } from './Paging'
import { SlideTexts } from './SlideTexts'
import { getHeroBoxSideGap, getSingleHeroBoxSize, getSingleHeroPagingHeight, getSingleHeroTop } from './singleHeroSizes'
import {
  CAROUSEL_ADVANCE_FOCUS_KEY,
  CAROUSEL_FOCUS_KEY,
  CAROUSEL_PAGING_FOCUS_KEY,
  mainButtonKey,
  slideButtonsKey,
  slideSuffix,
} from './slideKeys'
import { useCarousel } from './useCarousel'

export function HeroSingle({ styling: described, onEmpty, ...props }: HeroProps) {
  const { data, styling } = useHeroData(described)
  const isEmpty = data?.length === 0
  const reportEmpty = useEffectEvent(onEmpty)
  useEffect(() => {
    if (isEmpty) reportEmpty()
  }, [isEmpty])
  return data?.length ? <Carousel {...props} items={data} styling={styling} /> : null
}

type Props = Omit<HeroProps, 'styling' | 'onEmpty'> & { items: HeroItem[]; styling: HeroStyling }

/** Held upright, the box takes all the room that the layout has: in its own shape the texts wouldn't fit. */
function useBox(room: number) {
  const clearance = useNavigationClearance()
  const isUpright = useOrientation() === 'portrait'
  const { width: windowWidth } = useRealDimensions()
  const { width, height } = getSingleHeroBoxSize()
  const top = getSingleHeroTop(clearance.top)
  return {
    box: { width, height: isUpright ? Math.max(height, room - top - getSingleHeroPagingHeight()) : height },
    padding: { paddingTop: top, paddingLeft: windowWidth - width - s(getHeroBoxSideGap()) },
    textInset: s(isUpright ? 16 : 28),
  }
}

function Carousel({ items, styling, height, hasPreferredFocus = true, nextFocusUp, nextFocusDown, onFocus }: Props) {
  const { dialog, ...gates } = usePressGates()
  const count = items.length
  const { position, index, move, root, buttons, setOnButtons } = useCarousel({
    count,
    hasPreferredFocus,
    isHeld: Boolean(dialog),
  })
  const item = items[index]!
  const program = useHeroEpg(item)
  const { box, padding, textInset } = useBox(height)
  const pan = usePan(move)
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
              setOnButtons(true)
              onFocus?.()
            }}
            onBlur={() => setOnButtons(false)}
            style={{ ...box, padding: textInset, justifyContent: 'flex-end', touchAction: 'pan-y' }}
          >
            <GlidingPictures items={items} position={position} styling={styling} box={box} />
            {!isHeroSlide(item) && (
              <>
                <SlideTexts item={item} program={program} styling={styling} box={box} inset={textInset} />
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
                      styling={styling}
                      actions={heroActions(styling, gates)}
                      focusKeySuffix={slideSuffix(index)}
                    />
                  </FocusGroup>
                  {count > 1 && <AdvanceTarget />}
                </View>
              </>
            )}
          </FocusGroup>
          <Paging
            count={count}
            index={index}
            nextFocusUp={[mainButtonKey(index), slideButtonsKey(index), nextFocusUp ?? 'top-menu'].flat()}
            nextFocusDown={nextFocusDown}
            onFocus={() => getLastDirection() === 'down' || onFocus?.()}
            onChoose={chosen => move(chosen - index)}
          />
        </View>
      </ScrollTarget>
      {dialog}
    </View>
  )
}

/** Beyond the last button. The focus only passes through it, on its way to the next slide. */
function AdvanceTarget() {
  const { testID, accessibilityLabel } = a11yProps(['hero', 'carousel_advance', 'button'])
  return (
    <FocusPressable
      testID={testID}
      accessibilityLabel={accessibilityLabel}
      disableFocusOnMouseOver
      focusOptions={{ focusKey: CAROUSEL_ADVANCE_FOCUS_KEY, standsIn: true }}
      style={{ position: 'absolute', top: 0, right: 0, bottom: 0, width: s(2), pointerEvents: 'none' }}
    />
  )
}
