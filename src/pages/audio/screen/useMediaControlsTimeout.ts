// Hides the controls over a playing video after some time without input.
import { useEffect, useMemo, useState } from 'react'
import { playerStore } from '../../../base/app/stores/playerStore'
import { audioStore } from '../../../services/audio/audioStore'
import { createAutoHideTimer } from '../../../services/player/controlsAutoHide'

/** Without `enabled`, `controlsAreShown` is true. */
export function useMediaControlsTimeout(enabled: boolean, timeoutMs?: number) {
  const [isShown, setShown] = useState(true)

  const { stop, ...actions } = useMemo(() => {
    const mustStayVisible = () => {
      const { isScrubbing, playerIsLongSeeking } = playerStore.getState()
      return isScrubbing || playerIsLongSeeking || audioStore.getState().paused
    }
    const timer = createAutoHideTimer(hideControls, mustStayVisible, timeoutMs)

    function hideControls(): void {
      timer.stop()
      if (enabled) setShown(false)
    }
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
