import { type ReactNode, useContext, useRef } from 'react'
import { isTV } from '../../../base/app/device/platform'
import { s } from '../../../base/app/layout/sizes'
import { useAppStore } from '../../../base/app/stores/appStore'
import { FocusPressable } from '../../../kit/focus/FocusPressable'
import { BLOCKED_DIRECTION } from '../../../kit/focus/focusKeys'
import { scrollHalfPage } from '../../../kit/focus/scrolling/scrollHalfPage'
import { getFocusStylesWithOverride } from '../../../kit/styles/focusStyles'
import { parseMeasures } from '../../../kit/styles/measures'
import { CardScrollContext } from './SettingsScrollContent'

type Props = {
  onPress?: () => void
  focusKey?: string
  accessibilityLabel?: string
  testID?: string
  children: ReactNode
}

/** A card of a settings page. Cards without an action can be focused, too: a remote control scrolls through them. */
export function SettingsCard({ onPress, focusKey, accessibilityLabel, testID, children }: Props) {
  const look = parseMeasures(useAppStore(({ application }) => application.theme?.settings) ?? {})
  const scroll = useContext(CardScrollContext)
  const card = useRef<HTMLDivElement>(null)
  return (
    <FocusPressable
      ref={card}
      testID={testID}
      // The visible text of a pressable card is its accessible name.
      accessibilityLabel={onPress ? undefined : accessibilityLabel}
      onPress={onPress}
      className={onPress ? undefined : 'for-reading'}
      focusOptions={{
        focusKey,
        animator: getCardFocusAnimator(),
        findNextFocus: direction =>
          scroll && scrollHalfPage(scroll.current, direction, card.current) ? BLOCKED_DIRECTION : undefined,
      }}
      style={{
        padding: s(12),
        backgroundColor: look.background_color2,
        borderRadius: look.border_radius,
      }}
    >
      {children}
    </FocusPressable>
  )
}

export function getCardFocusAnimator() {
  const growing = { type: 'scale', scale: 1.01, perfExempt: true }
  const { borderColor, borderWidth } = getFocusStylesWithOverride('Rails').focus
  return isTV() ? [growing, { type: 'border', borderColor, borderWidth }] : growing
}
