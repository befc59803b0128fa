// Controls over a picture go away a while after the last sign of the viewer.
import { useEffect, useMemo, useRef, useState } from 'react'
import { HIDE_CONTROLS_TIMEOUT_MS } from '../../app/constants'
import { playerStore } from '../../app/stores/playerStore'
import { areControlsKept } from '../../player/service/keptControls'

/** While it isn't `enabled` they stay, whatever is called. */
export function useMediaControlsTimeout(enabled: boolean, timeoutMs = HIDE_CONTROLS_TIMEOUT_MS) {
  const [isShown, setShown] = useState(true)
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)

  const actions = useMemo(() => {
    const clearControlsTimeout = (): void => clearTimeout(timer.current)
    function hideControls(): void {
      clearControlsTimeout()
      if (enabled) setShown(false)
    }
    /** Shows them, for the whole time again. */
    function resetControlsTimeout(): void {
      clearControlsTimeout()
      setShown(true)
      if (enabled) timer.current = setTimeout(hideUnlessHeld, timeoutMs)
    }
    function hideUnlessHeld(): void {
      const { isScrubbing, playerIsLongSeeking, leavePromptOpen } = playerStore.getState()
      if (isScrubbing || playerIsLongSeeking || leavePromptOpen || areControlsKept()) resetControlsTimeout()
      else hideControls()
    }
    return { hideControls, resetControlsTimeout, clearControlsTimeout }
  }, [enabled, timeoutMs])

  useEffect(() => {
    actions.resetControlsTimeout()
    return actions.clearControlsTimeout
  }, [actions])

  return { controlsAreShown: isShown || !enabled, ...actions }
}
