import { playerStore } from '../../../base/app/stores/playerStore'
import { createAutoHideTimer } from '../../../services/player/controlsAutoHide'

type Owner = { canShowControls: () => boolean; staysVisible: () => boolean; onHidden?: () => void }

export function createControlsVisibility(owner: Owner) {
  /** Keeps the controls visible for a screen reader, which needs time to read them out. */
  let isPinned = false
  const timer = createAutoHideTimer(
    hideControls,
    () => isPinned || playerStore.getState().isScrubbing || owner.staysVisible() || !owner.canShowControls(),
  )

  /** Hides the controls immediately, even while they are pinned or playback is paused. */
  function hideControls(): void {
    isPinned = false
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

  function pinControls(): void {
    isPinned = true
    showControls()
  }

  return { showControls, hideControls, pinControls, resetControlsTimeout: timer.restart }
}

export type ControlsVisibility = ReturnType<typeof createControlsVisibility>
