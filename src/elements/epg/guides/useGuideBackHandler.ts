// On a television, the back key leads from the grid to the selectors first.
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

  // If the grid had the focus when a reminder's dialog opened, the day selector gets it when the dialog closes.
  const isReminding = useReminderContext().currentReminder !== undefined
  const wasGridInterrupted = useRef(false)
  useLayoutEffect(() => {
    if (wasGridInterrupted.current) setFocus(DAY_SELECTOR_KEY)
    wasGridInterrupted.current = isReminding && Boolean(hasGridFocus())
  }, [isReminding])
}
