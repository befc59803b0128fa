// When a player's controls are on screen: for five seconds after the last sign of the viewer, and while they are held.
import { HIDE_CONTROLS_TIMEOUT_MS } from '../../app/constants'
import { playerStore } from '../../app/stores/playerStore'

export function createControlsVisibility(owner: { canShowControls: () => boolean; onHidden?: () => void }) {
  let timer: ReturnType<typeof setTimeout> | undefined
  let keepers = 0
  const clearControlsTimeout = (): void => clearTimeout(timer)

  function resetControlsTimeout(): void {
    clearControlsTimeout()
    timer = setTimeout(hideUnlessHeld, HIDE_CONTROLS_TIMEOUT_MS)
  }

  function hideUnlessHeld(): void {
    const { preventControlsFromHiding, isScrubbing } = playerStore.getState()
    if (preventControlsFromHiding || isScrubbing || keepers > 0 || !owner.canShowControls()) resetControlsTimeout()
    else hideControls()
  }

  /** Also held ones: the viewer has asked for it. */
  function hideControls(): void {
    clearControlsTimeout()
    if (!playerStore.getState().showControls) return
    playerStore.setState({ showControls: false, isScrubbing: false })
    owner.onHidden?.()
  }

  function showControls(): void {
    if (!owner.canShowControls()) return
    if (!playerStore.getState().showControls) playerStore.setState({ showControls: true, isScrubbing: false })
    resetControlsTimeout()
  }

  /** For a dialog that the controls draw: they stay until the returned function is called, and then as long as usual. */
  function keepControls(): () => void {
    keepers++
    return () => {
      keepers--
      if (playerStore.getState().showControls) resetControlsTimeout()
    }
  }

  return { showControls, hideControls, keepControls, resetControlsTimeout, clearControlsTimeout }
}

export type ControlsVisibility = ReturnType<typeof createControlsVisibility>
