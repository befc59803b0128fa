import { useEffect } from 'react'
import { isTV } from '../app/device/platform'
import { Navigation } from '../app/routes/navigation'
import { deviceStore } from '../app/stores/deviceStore'
import { takeBackButton } from '../host/input/backButton'
import { canHandlerClose, onHandlersChange } from '../host/input/backKey'
import { canLeavePage } from './leavePage'

/** Off the television the browser's back button is the back key, as long as there is something to close. */
export function useBrowserBack(): void {
  useEffect(() => {
    if (isTV()) return
    const button = takeBackButton(() => canHandlerClose() || canLeavePage())
    const stops = [
      Navigation.subscribe(button.review),
      onHandlersChange(button.review),
      // With the connection, the first page changes.
      deviceStore.subscribe(button.review),
      button.release,
    ]
    return () => {
      for (const stop of stops) stop()
    }
  }, [])
}
