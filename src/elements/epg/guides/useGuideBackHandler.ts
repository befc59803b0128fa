// The back key leads from a guide to Home; on a television it leads from the grid to the selectors first. After a
// reminder's dialog has interrupted the grid, the focus also returns to the selectors.
import { useLayoutEffect, useRef } from 'react'
import { isTV } from '../../../base/app/device/platform'
import { useFocusEffectBackHandler } from '../../../base/app/routes/backHandler'
import { useCurrentScreenName } from '../../../base/app/routes/currentScreen'
import { Navigation } from '../../../base/app/routes/navigation'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { getCurrentTarget, setFocus } from '../../../kit/focus/focus'
import { nodeByFocusKey } from '../../../kit/focus/focusKeys'
import { useReminderContext } from '../../../services/profiles/reminders/context'
import { GRID_FOCUS_KEY } from '../grid/gridMoves'
import { DAY_SELECTOR_KEY } from '../selectors/GuideSelectors'

const hasGridFocus = () => nodeByFocusKey(GRID_FOCUS_KEY)?.element.contains(getCurrentTarget()?.element ?? null)

export function useGuideBackHandler(): void {
  const isHome = useCurrentScreenName() === ScreenNames.Home
  useFocusEffectBackHandler(() => {
    if (isTV() && hasGridFocus()) setFocus(DAY_SELECTOR_KEY)
    else if (isHome) return false
    else Navigation.navigate(ScreenNames.Home)
    return true
  }, [isHome])

  // A reminder's dialog takes the focus, so this remembers whether the grid had it when the dialog opened.
  const isReminding = useReminderContext().currentReminder !== undefined
  const wasGridInterrupted = useRef(false)
  useLayoutEffect(() => {
    if (wasGridInterrupted.current) setFocus(DAY_SELECTOR_KEY)
    wasGridInterrupted.current = isReminding && Boolean(hasGridFocus())
  }, [isReminding])
}
