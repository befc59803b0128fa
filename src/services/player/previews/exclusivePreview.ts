// Ensures that at most one preview plays at a time.
import { Navigation } from '../../../base/app/routes/navigation'
import { performanceStore } from '../../../base/app/stores/performanceStore'
import { onAppState } from '../../../base/host/appState'
import { onKey } from '../../../base/host/input/keys'
import { onPointerActivity } from '../../../base/host/input/pointerActivity'
import { isDecoderUsedByAudio } from '../media/decoder'

/** After this time without input a preview ends: on an unattended device it could stream for days. */
const INACTIVITY_MS = 15 * 60_000

let endCurrent: (() => void) | undefined

/** `stop` is called when the new preview has to end. If the preview ends earlier, call the returned function. */
export function claimPreview(stop: () => void): () => void {
  endPreview()
  const route = Navigation.getCurrentRoute()?.key
  const subscriptions = [
    Navigation.subscribe(() => Navigation.getCurrentRoute()?.key !== route && end()),
    onAppState(state => state === 'background' && end()),
    performanceStore.subscribe((now, before) => now.emergencyEpoch > before.emergencyEpoch && end()),
    onInactivity(() => {
      pauseAutoplay()
      end()
    }),
  ]
  function release(): void {
    for (const unsubscribe of subscriptions.splice(0)) unsubscribe()
    if (endCurrent === end) endCurrent = undefined
  }
  function end(): void {
    if (endCurrent !== end) return
    release()
    stop()
  }
  endCurrent = end
  return release
}

export const endPreview = (): void => endCurrent?.()

function onViewerInput(listener: () => void): () => void {
  const stops = [onKey(listener), onPointerActivity(listener)]
  return () => {
    for (const stop of stops) stop()
  }
}

function onInactivity(listener: () => void): () => void {
  let timer: ReturnType<typeof setTimeout> | undefined
  const restartTimer = () => {
    clearTimeout(timer)
    timer = setTimeout(listener, INACTIVITY_MS)
  }
  restartTimer()
  const stop = onViewerInput(restartTimer)
  return () => {
    clearTimeout(timer)
    stop()
  }
}

let isAutoplayPaused = false

/** Until the viewer's next input, `mayAutoplay` returns false. */
export function pauseAutoplay(): void {
  isAutoplayPaused = true
  const stopListening = onViewerInput(() => {
    isAutoplayPaused = false
    stopListening()
  })
}

export const mayAutoplay = (): boolean => !isAutoplayPaused && !isDecoderUsedByAudio()
