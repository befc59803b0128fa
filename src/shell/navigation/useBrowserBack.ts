import { useEffect } from 'react'
import { isTV } from '../../base/app/device/platform'
import { Navigation } from '../../base/app/routes/navigation'
import { deviceStore } from '../../base/app/stores/deviceStore'
import { capabilities } from '../../base/host/capabilities'
import { captureBackButton } from '../../base/host/input/backButton'
import { onHandlersChange, willHandleBack } from '../../base/host/input/backKey'
import { doesTelevisionHandleBack, onTelevisionHandlesBackChange } from '../../base/host/input/televisionHandlesBack'
import { canLeavePage } from './leavePage'

/** The browser's back button acts as the back key; except on televisions, only while there is something to close. */
export function useBrowserBack(): void {
  useEffect(() => {
    if (isTV() && capabilities().back === 'key') return
    const button = captureBackButton(() => (isTV() ? !doesTelevisionHandleBack() : willHandleBack() || canLeavePage()))
    const stops = [
      Navigation.subscribe(button.review),
      onHandlersChange(button.review),
      // The result of `canLeavePage` depends on the start page, which may be another one without a connection.
      deviceStore.subscribe(button.review),
      onTelevisionHandlesBackChange(button.review),
      button.release,
    ]
    return () => {
      for (const stop of stops) stop()
    }
  }, [])
}
