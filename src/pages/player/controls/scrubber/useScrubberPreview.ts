// The position that the viewer previews on the seek bar.
import { type PointerEvent, type RefObject, useEffect, useState } from 'react'
import { serviceTimeSeconds } from '../../../../base/app/clocks/serviceClock'
import { isTV } from '../../../../base/app/device/platform'
import { Event } from '../../../../base/app/event'
import { playerStore } from '../../../../base/app/stores/playerStore'
import { pointerOffsetOnBar } from '../../../../base/host/window/pageRotation'
import { getCurrentFocus } from '../../../../kit/focus/focus'
import { isUsingKeyboard } from '../../../../kit/focus/moving/computerKeys'
import type { PlayerHandle } from '../../../../services/player/engine/playerHandle'
import { liveEdgeFraction, pointerToSeekPercent, type ScrubberRange } from './range'
import type { PositionSource } from './usePositionListener'

/** `isDragged`: the thumb of the seek bar follows the preview. */
type Preview = { seconds: number; isDragged?: boolean }

type Options = {
  range: ScrubberRange
  playerHandle: RefObject<PlayerHandle | null>
  positionSource?: PositionSource
  onSlidingComplete?: (seconds: number) => void
  resetControlsTimeout: () => void
}

/**
 * Holds one preview that is fed in two ways: by the pointer on the bar, and by seeks that arrive
 * as events. `isDragged` also marks a drag in progress: pressing sets it, moving carries it on,
 * and `endDrag` clears it with the preview.
 */
export function useScrubberPreview({
  range,
  playerHandle,
  positionSource,
  onSlidingComplete,
  resetControlsTimeout,
}: Options) {
  const [preview, setPreview] = useState<Preview>()

  useEffect(() => {
    // Except on televisions, a bar with its own source is previewed by the pointer only. On a
    // television, a source without `onSeekPreview` falls through to the player's events.
    if (!isTV() && positionSource) return
    if (positionSource?.onSeekPreview) {
      return positionSource.onSeekPreview(seconds => setPreview(seconds === undefined ? undefined : { seconds }))
    }
    const unsubscribers = [
      Event.subscribe('onSeekPositionUpdate', seconds => {
        // Dragging and hovering set the preview in `pointerProps`.
        const isByKeys = isTV() || (isUsingKeyboard() && getCurrentFocus() === 'scrubber')
        // A seek by keys is previewed only while paused. The preview then stays until playback
        // starts, which ends it unless it belongs to a drag.
        if (isByKeys && playerHandle.current?.paused) setPreview({ seconds })
      }),
      Event.subscribe('player_playing', () => setPreview(shown => (shown?.isDragged ? shown : undefined))),
    ]
    return () => {
      for (const unsubscribe of unsubscribers) unsubscribe()
    }
  }, [playerHandle, positionSource])

  function secondsAt(event: PointerEvent): number {
    const { x, width } = pointerOffsetOnBar(event)
    // Stops the pointer at the live edge: if half of a programme of 3600 s has been broadcast, a
    // pointer at 75% of the bar gives 1800 s.
    const limit = liveEdgeFraction(range, playerStore.getState().liveEdgeSec, serviceTimeSeconds())
    return range.totalDuration * pointerToSeekPercent(x, width, limit)
  }
  // `seekingEnabled` in the store counts only for a bar without its own source.
  const isUsable = () =>
    onSlidingComplete && (positionSource || playerStore.getState().seekingEnabled) && range.totalDuration > 0
  // Also runs if the browser cancels the pointer; the drag then ends without a seek.
  function endDrag(): void {
    setPreview(undefined)
    playerStore.setState({ isScrubbing: false })
    resetControlsTimeout()
  }

  const pointerProps = {
    onPointerDown(event: PointerEvent) {
      if (!isUsable() || event.button !== 0) return
      // With the pointer captured, the bar still gets the move and release events outside its
      // area, so a drag can end there.
      event.currentTarget.setPointerCapture(event.pointerId)
      playerStore.setState({ isScrubbing: true })
      setPreview({ seconds: secondsAt(event), isDragged: true })
    },
    onPointerMove(event: PointerEvent) {
      if (isUsable()) setPreview({ seconds: secondsAt(event), isDragged: preview?.isDragged })
    },
    onPointerUp(event: PointerEvent) {
      if (!preview?.isDragged) return
      // The seek happens only on release, at the position of this event, not at that of the last
      // preview.
      onSlidingComplete?.(secondsAt(event))
      endDrag()
    },
    onPointerCancel: endDrag,
    onMouseLeave: () => preview?.isDragged || setPreview(undefined),
  }
  return { preview, pointerProps }
}
