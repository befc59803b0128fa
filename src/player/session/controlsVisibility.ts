// When a player's controls are on screen: for a while after the last sign of the viewer, and while they are held.
import { playerStore } from '../../app/stores/playerStore'
import { createHidingTimer } from '../service/keptControls'

export function createControlsVisibility(owner: { canShowControls: () => boolean; onHidden?: () => void }) {
  const timer = createHidingTimer(hideControls, () => {
    const { preventControlsFromHiding, isScrubbing } = playerStore.getState()
    return preventControlsFromHiding || isScrubbing || !owner.canShowControls()
  })

  /** Also held ones: the viewer has asked for it. */
  function hideControls(): void {
    timer.stop()
    if (!playerStore.getState().showControls) return
    playerStore.setState({ showControls: false, isScrubbing: false })
    owner.onHidden?.()
  }

  function showControls(): void {
    if (!owner.canShowControls()) return
    if (!playerStore.getState().showControls) playerStore.setState({ showControls: true, isScrubbing: false })
    timer.restart()
  }

  return { showControls, hideControls, resetControlsTimeout: timer.restart }
}

export type ControlsVisibility = ReturnType<typeof createControlsVisibility>
