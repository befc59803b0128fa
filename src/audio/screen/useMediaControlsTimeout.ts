// Controls over a picture go away a while after the last sign of the viewer, unless the picture stands still.
import { useEffect, useMemo, useState } from 'react'
import { playerStore } from '../../app/stores/playerStore'
import { createAutoHideTimer } from '../../player/service/controlsAutoHide'
import { audioStore } from '../service/audioStore'

/** While it isn't `enabled` they stay, whatever is called. */
export function useMediaControlsTimeout(enabled: boolean, timeoutMs?: number) {
  const [isShown, setShown] = useState(true)

  const { stop, ...actions } = useMemo(() => {
    const isHeld = () => {
      const { isScrubbing, playerIsLongSeeking } = playerStore.getState()
      return isScrubbing || playerIsLongSeeking || audioStore.getState().paused
    }
    const timer = createAutoHideTimer(hideControls, isHeld, timeoutMs)

    function hideControls(): void {
      timer.stop()
      if (enabled) setShown(false)
    }
    /** Shows them, for the whole time again. */
    function resetControlsTimeout(): void {
      setShown(true)
      if (enabled) timer.restart()
    }
    return { hideControls, resetControlsTimeout, stop: timer.stop }
  }, [enabled, timeoutMs])

  const { resetControlsTimeout } = actions
  useEffect(() => {
    resetControlsTimeout()
    return stop
  }, [resetControlsTimeout, stop])

  return { controlsAreShown: isShown || !enabled, ...actions }
}
