import { useEffect } from 'react'
import { isTV } from '../app/device/platform'
import { Navigation } from '../app/routes/navigation'
import { deviceStore } from '../app/stores/deviceStore'
import { abilities } from '../host/abilities'
import { takeBackButton } from '../host/input/backButton'
import { canHandlerClose, onHandlersChange } from '../host/input/backKey'
import { isBackGiven, onGivenBack } from '../host/input/givenBack'
import { canLeavePage } from './leavePage'

/**
 * The browser's back button is the back key, as long as there is something to close. On a television there always is: it
 * asks before it leaves.
 */
export function useBrowserBack(): void {
  useEffect(() => {
    if (isTV() && abilities().back === 'key') return
    const button = takeBackButton(() => (isTV() ? !isBackGiven() : canHandlerClose() || canLeavePage()))
    const stops = [
      Navigation.subscribe(button.review),
      onHandlersChange(button.review),
      // With the connection, the first page changes.
      deviceStore.subscribe(button.review),
      onGivenBack(button.review),
      button.release,
    ]
    return () => {
      for (const stop of stops) stop()
    }
  }, [])
}
