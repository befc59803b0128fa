/*
 * Shows the slides of a `SwiperCore` as a row of dots that takes the focus as a whole. A click on
 * a dot moves the ring by the distance to that dot. Left and Right can't move the focus away from
 * here, which lets `useSlideFocus` use them to change the slide. While a drag is going on, the
 * core calls the function stored in `onDrag`, which styles the dots directly, and a final call
 * with 0 removes those styles.
 */
import { useImperativeHandle, useRef } from 'react'
import { isTV } from '../../../base/app/device/platform'
import { s } from '../../../base/app/layout/sizes'
import { useStickyPerfFlags } from '../../../base/app/performance/performanceFlags'
import { useAppStore } from '../../../base/app/stores/appStore'
import { testID } from '../../../base/app/testId'
import { getTranslation } from '../../../base/app/texts/texts'
import { FocusPressable } from '../../../kit/focus/FocusPressable'
import { getLastDirection } from '../../../kit/focus/focus'
import { BLOCKED_DIRECTION } from '../../../kit/focus/focusKeys'
import { afterFrame } from '../../../kit/focus/frame'
import type { FocusKeys } from '../../../kit/focus/nodes'
import { type Style, View } from '../../../kit/focus/primitives'
import { type HeroItem, isImageSlide } from '../items/heroData'
import './paging.css'
import { slideProximity } from './slidePositions'
import type { SwiperCore } from './useSwiperCore'

type Props = {
  core: SwiperCore
  items: readonly HeroItem[]
  /** The parts of the test id. */
  name: string[]
  /**
   * This key and the two directions reach `focusOptions` through the rest parameter, as would any
   * new prop that isn't destructured.
   */
  focusKey: string
  nextFocusUp?: FocusKeys
  nextFocusDown?: FocusKeys
  /** Not called when the Down key moves the focus here. */
  onFocus?: () => void
  style?: Style
}

/**
 * `useSlideFocus` must get the same key as `dotsKey`, or it would take the dots for buttons.
 */
export const SWIPER_PAGINATION_KEY = 'swiper-pagination'

const GROWS = { type: 'scale', scale: 1.3 }

/** A dot for each slide. */
export function Paging({ core: { index, move, glideMs, onDrag }, items, name, onFocus, style, ...focus }: Props) {
  const count = items.length
  const item = items[index]
  const theme = useAppStore(state => state.application.theme)
  const animator = useStickyPerfFlags().focusAnimator === 'border' ? undefined : GROWS
  const size = Math.round(s(7))
  // Holds null for dots that were removed when the number of slides shrank.
  const dots = useRef<(HTMLElement | null)[]>([])
  // Has no dependency list, so the function is replaced after each render and uses the current
  // index, count and size.
  useImperativeHandle(onDrag, () => turned => {
    // `turned` is measured in slides and is positive towards the next one. With three slides,
    // index 0, a `turned` of 0.25 and a size of 7, the dots get 5/7, 2/7 and 0.
    for (const [dotIndex, dot] of dots.current.entries()) {
      // Rounded to whole pixels, because each change of a dot's width causes a layout.
      const nearness = Math.round(slideProximity(dotIndex, index + turned, count) * size) / size
      if (dot) showNearness(dot, turned === 0 ? undefined : nearness)
    }
  })
  // The dots inherit these custom properties. `||` also replaces an empty colour by the default,
  // and a `glideMs` of 700 gives a `--glide` of 350ms.
  const look = {
    '--size': `${size}px`,
    '--dot': theme?.progresses?.base || '#333333',
    '--focused-dot': theme?.focus?.buttons?.focus?.backgroundColor || '#ffffff',
    '--glide': `${glideMs / 2}ms`,
  }
  // The accessible value counts from 1, so index 0 is announced as 1. A click takes the direct way
  // through the list, not the shortest way around the ring: from the first of five dots to the
  // last, it moves by 4, not by -1.
  return (
    <FocusPressable
      testID={testID(...name)}
      {...(!isTV() && {
        role: 'slider',
        'aria-label': getTranslation('hero_titles'),
        'aria-valuemin': 1,
        'aria-valuemax': count,
        'aria-valuenow': index + 1,
        'aria-valuetext': item && !isImageSlide(item) ? item.name : undefined,
      })}
      className="hero-paging"
      disableFocusOnMouseOver
      focusOptions={{ ...focus, nextFocusLeft: BLOCKED_DIRECTION, nextFocusRight: BLOCKED_DIRECTION, animator }}
      onFocus={() => getLastDirection() === 'down' || onFocus?.()}
      style={[{ ...look, flexDirection: 'row', alignSelf: 'center', maxWidth: '100%' }, style]}
    >
      {Array.from({ length: count }, (_, dotIndex) => (
        <View
          key={dotIndex}
          className="presses"
          aria-current={dotIndex === index}
          onClick={() => move(dotIndex - index)}
          style={{ flexShrink: 1, justifyContent: 'center', height: s(20), paddingHorizontal: Math.round(s(3)) }}
        >
          <View
            ref={dot => {
              dots.current[dotIndex] = dot
            }}
            className="hero-dot"
          />
        </View>
      ))}
    </FocusPressable>
  )
}

/** Resizes a dot during a drag, without a re-render. */
function showNearness(dot: HTMLElement, nearness: number | undefined): void {
  // An empty value makes `setProperty` remove the property, and `??` keeps a nearness of 0
  // distinct from that.
  const value = String(nearness ?? '')
  // Skips dots whose rounded value is unchanged, and at the end of a drag those that it never
  // touched.
  if (dot.style.getPropertyValue('--nearness') === value) return
  dot.style.setProperty('--nearness', value)
  if (nearness !== undefined) {
    dot.dataset.dragged = nearness > 0.5 ? 'near' : 'far'
    return
  }
  // After the drag, the dot takes its final width without a transition.
  dot.dataset.dragged = ''
  // If a new drag has marked the dot before this runs, its non-empty value stays.
  afterFrame(() => dot.dataset.dragged || delete dot.dataset.dragged)
}
