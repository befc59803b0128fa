import { useImperativeHandle, useRef } from 'react'
import { isTV } from '../../app/device/platform'
import { s } from '../../app/layout/sizes'
import { useStickyPerfFlags } from '../../app/performance/performanceFlags'
import { useAppStore } from '../../app/stores/appStore'
import { testID } from '../../app/testId'
import { getTranslation } from '../../app/texts/texts'
import { FocusPressable } from '../../focus/FocusPressable'
import { getLastDirection } from '../../focus/focus'
import { BLOCKED } from '../../focus/focusKeys'
import { afterFrame } from '../../focus/frame'
import type { FocusKeys } from '../../focus/nodes'
import { type Style, View } from '../../focus/primitives'
import { type HeroItem, isHeroSlide } from '../items/heroData'
import './paging.css'
import { slideProximity } from './slidePositions'
import type { SwiperCore } from './useSwiperCore'

type Props = {
  core: SwiperCore
  items: readonly HeroItem[]
  /** The words of its test identifier. */
  name: string[]
  focusKey: string
  nextFocusUp?: FocusKeys
  nextFocusDown?: FocusKeys
  /** The focus has come from outside of the hero. */
  onFocus?: () => void
  style?: Style
}

export const SWIPER_PAGINATION_KEY = 'swiper-pagination'

const GROWS = { type: 'scale', scale: 1.3 }

/** A dot for each slide. While they have the focus, left and right turn the slides. */
export function Paging({ core: { index, move, glideMs, onDrag }, items, name, onFocus, style, ...focus }: Props) {
  const count = items.length
  const item = items[index]
  const theme = useAppStore(state => state.application.theme)
  const animator = useStickyPerfFlags().focusAnimator === 'border' ? undefined : GROWS
  const size = Math.round(s(7))
  const dots = useRef<(HTMLElement | null)[]>([])
  useImperativeHandle(onDrag, () => turned => {
    for (const [at, dot] of dots.current.entries()) {
      // In whole pixels, so that few frames of a drag lay anything out.
      const nearness = Math.round(slideProximity(at, index + turned, count) * size) / size
      if (dot) showNearness(dot, turned === 0 ? undefined : nearness)
    }
  })
  const look = {
    '--size': `${size}px`,
    '--dot': theme?.progresses?.base || '#333333',
    '--focused-dot': theme?.focus?.buttons?.focus?.backgroundColor || '#ffffff',
    '--glide': `${glideMs / 2}ms`,
  }
  return (
    <FocusPressable
      testID={testID(...name)}
      {...(!isTV() && {
        role: 'slider',
        'aria-label': getTranslation('hero_titles'),
        'aria-valuemin': 1,
        'aria-valuemax': count,
        'aria-valuenow': index + 1,
        // A promotion says its title in its picture.
        'aria-valuetext': item && !isHeroSlide(item) ? item.name : undefined,
      })}
      className="hero-paging"
      disableFocusOnMouseOver
      focusOptions={{ ...focus, nextFocusLeft: BLOCKED, nextFocusRight: BLOCKED, animator }}
      onFocus={() => getLastDirection() === 'down' || onFocus?.()}
      style={[{ ...look, flexDirection: 'row', alignSelf: 'center', maxWidth: '100%' }, style]}
    >
      {Array.from({ length: count }, (_, at) => (
        <View
          key={at}
          className="presses"
          aria-current={at === index}
          onClick={() => move(at - index)}
          style={{ flexShrink: 1, justifyContent: 'center', height: s(20), paddingHorizontal: Math.round(s(3)) }}
        >
          <View
            ref={dot => {
              dots.current[at] = dot
            }}
            className="hero-dot"
          />
        </View>
      ))}
    </FocusPressable>
  )
}

/** Under a drag the dots grow and shrink with it, without being drawn anew. */
function showNearness(dot: HTMLElement, nearness: number | undefined): void {
  const value = String(nearness ?? '')
  if (dot.style.getPropertyValue('--nearness') === value) return
  dot.style.setProperty('--nearness', value)
  if (nearness !== undefined) {
    dot.dataset.dragged = nearness > 0.5 ? 'near' : 'far'
    return
  }
  // The little that is left isn't worth a layout in every frame of the snap.
  dot.dataset.dragged = ''
  afterFrame(() => dot.dataset.dragged || delete dot.dataset.dragged)
}
