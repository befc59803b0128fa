// How the viewer leaves a grid for its selectors, and those for Home: by the back key, or for a reminder.
import { useLayoutEffect, useRef } from 'react'
import { isTV } from '../../app/device/platform'
import { useFocusEffectBackHandler } from '../../app/routes/backHandler'
import { useCurrentScreenName } from '../../app/routes/currentScreen'
import { Navigation } from '../../app/routes/navigation'
import { ScreenNames } from '../../app/routes/screenNames'
import { getCurrentTarget, setFocus } from '../../focus/focus'
import { nodeByFocusKey } from '../../focus/focusKeys'
import { useReminderContext } from '../../profiles/service/reminders/reminderContext'
import { GRID_KEY } from '../grid/gridMoves'
import { DAY_SELECTOR_KEY } from '../selectors/GuideSelectors'

const hasGridFocus = () => nodeByFocusKey(GRID_KEY)?.element.contains(getCurrentTarget()?.element ?? null)

export function useGuideBackHandler(): void {
  const isHome = useCurrentScreenName() === ScreenNames.Home
  useFocusEffectBackHandler(() => {
    if (isTV() && hasGridFocus()) setFocus(DAY_SELECTOR_KEY)
    else if (isHome) return false
    else Navigation.navigate(ScreenNames.Home)
    return true
  }, [isHome])

  // While a reminder's dialog is open, the focus is the dialog's.
  const isReminding = useReminderContext().currentReminder !== undefined
  const wasInterrupted = useRef(false)
  useLayoutEffect(() => {
    if (wasInterrupted.current) setFocus(DAY_SELECTOR_KEY)
    wasInterrupted.current = isReminding && Boolean(hasGridFocus())
  }, [isReminding])
}
