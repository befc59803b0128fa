import { s } from '../../app/layout/sizes'
import { useStickyPerfFlags } from '../../app/performance/performanceFlags'
import { useAppStore } from '../../app/stores/appStore'
import { a11yProps } from '../../app/testId'
import { FocusPressable } from '../../focus/FocusPressable'
import { BLOCKED } from '../../focus/focusKeys'
import type { FocusKeys } from '../../focus/nodes'
import { View } from '../../focus/primitives'
import './paging.css'
import { getSingleHeroPagingTopGap } from './singleHeroSizes'
import { CAROUSEL_PAGING_FOCUS_KEY } from './slideKeys'

type Props = {
  count: number
  index: number
  nextFocusUp: FocusKeys
  nextFocusDown?: FocusKeys
  onFocus: () => void
  onChoose: (index: number) => void
}

const GROWS = { type: 'scale', scale: 1.3 }

/** A dot for each slide. While they have the focus, left and right turn the slides. */
export function Paging({ count, index, onFocus, onChoose, ...next }: Props) {
  const theme = useAppStore(state => state.application.theme)
  const animator = useStickyPerfFlags().focusAnimator === 'border' ? undefined : GROWS
  const { testID, accessibilityLabel } = a11yProps(['hero', 'carousel_paging', 'button'])
  const size = Math.round(s(7))
  const color = theme?.progresses?.base || '#333333'
  const colors = {
    '--focused-dot': theme?.focus?.buttons?.focus?.backgroundColor || '#ffffff',
  }
  return (
    <FocusPressable
      testID={testID}
      accessibilityLabel={accessibilityLabel}
      className="hero-paging"
      disableFocusOnMouseOver
      focusOptions={{
        ...next,
        focusKey: CAROUSEL_PAGING_FOCUS_KEY,
        nextFocusLeft: BLOCKED,
        nextFocusRight: BLOCKED,
        animator,
      }}
      onFocus={onFocus}
      style={{ ...colors, flexDirection: 'row', alignSelf: 'center', marginTop: getSingleHeroPagingTopGap() }}
    >
      {Array.from({ length: count }, (_, at) => (
        <View
          key={at}
          onClick={() => onChoose(at)}
          style={{ justifyContent: 'center', height: s(20), paddingHorizontal: Math.round(s(3)) }}
        >
          <View
            className={at === index ? 'hero-shown-dot' : undefined}
            style={{
              width: at === index ? 2 * size : size,
              height: size,
              borderRadius: size,
              backgroundColor: at === index ? undefined : color,
            }}
          />
        </View>
      ))}
    </FocusPressable>
  )
}
