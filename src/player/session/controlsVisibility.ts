// When a player's controls are on screen: for five seconds after the last sign of the viewer, and while they are held.
import { HIDE_CONTROLS_TIMEOUT_MS } from '../../app/constants'
import { playerStore } from '../../app/stores/playerStore'
import { areControlsKept } from '../service/keptControls'

export function createControlsVisibility(owner: { canShowControls: () => boolean; onHidden?: () => void }) {
  let timer: ReturnType<typeof setTimeout> | undefined
  const clearControlsTimeout = (): void => clearTimeout(timer)

  function resetControlsTimeout(): void {
    clearControlsTimeout()
    timer = setTimeout(hideUnlessHeld, HIDE_CONTROLS_TIMEOUT_MS)
  }

  function hideUnlessHeld(): void {
    const { preventControlsFromHiding, isScrubbing } = playerStore.getState()
    if (preventControlsFromHiding || isScrubbing || areControlsKept() || !owner.canShowControls())
      resetControlsTimeout()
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

  return { showControls, hideControls, resetControlsTimeout, clearControlsTimeout }
}

export type ControlsVisibility = ReturnType<typeof createControlsVisibility>
