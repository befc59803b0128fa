// When a player's controls are on screen: for a while after the last sign of the viewer, and while the picture stands still.
import { playerStore } from '../../app/stores/playerStore'
import { createAutoHideTimer } from '../service/controlsAutoHide'

type Owner = { canShowControls: () => boolean; standsStill: () => boolean; onHidden?: () => void }

export function createControlsVisibility(owner: Owner) {
  /** Until they are put away: a screen reader takes its time to read them. */
  let isRead = false
  const timer = createAutoHideTimer(
    hideControls,
    () => isRead || playerStore.getState().isScrubbing || owner.standsStill() || !owner.canShowControls(),
  )

  /** Whatever keeps them: the viewer has asked for it. */
  function hideControls(): void {
    isRead = false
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

  function readControls(): void {
    isRead = true
    showControls()
  }

  return { showControls, hideControls, readControls, resetControlsTimeout: timer.restart }
}

export type ControlsVisibility = ReturnType<typeof createControlsVisibility>
