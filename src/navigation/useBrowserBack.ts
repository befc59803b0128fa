import { useEffect } from 'react'
import { isTV } from '../app/device/platform'
import { Navigation } from '../app/routes/navigation'
import { deviceStore } from '../app/stores/deviceStore'
import { capabilities } from '../host/capabilities'
import { captureBackButton } from '../host/input/backButton'
import { canCloseOnBack, onHandlersChange } from '../host/input/backKey'
import { isBackKeyReleased, onBackKeyReleased } from '../host/input/releasedBackKey'
import { canLeavePage } from './leavePage'

/**
 * The browser's back button is the back key, as long as there is something to close. On a television there always is: it
 * asks before it leaves.
 */
export function useBrowserBack(): void {
  useEffect(() => {
    if (isTV() && capabilities().back === 'key') return
    const button = captureBackButton(() => (isTV() ? !isBackKeyReleased() : canCloseOnBack() || canLeavePage()))
    const stops = [
      Navigation.subscribe(button.review),
      onHandlersChange(button.review),
      // With the connection, the first page changes.
      deviceStore.subscribe(button.review),
      onBackKeyReleased(button.review),
      button.release,
    ]
    return () => {
      for (const stop of stops) stop()
    }
  }, [])
}
