// At most one preview plays, whoever shows it: a tile, a hero, the guide or a details page.
import { Navigation } from '../../../app/routes/navigation'
import { performanceStore } from '../../../app/stores/performanceStore'
import { onAppState } from '../../../host/appState'
import { onKey } from '../../../host/input/keys'
import { onPointerActivity } from '../../../host/input/pointerActivity'
import { isDecoderUsedByAudio } from '../media/decoder'

/** A preview that nobody looks at would stream for days. */
const INACTIVITY_MS = 15 * 60_000

let endCurrent: (() => void) | undefined

/**
 * Takes the turn from the preview that has it. `stop` is called once if the turn is lost: to another preview, another
 * page, a hidden application, a viewer who has gone, a device in distress or `endPreview`. Whoever stops by itself calls
 * what is returned.
 */
export function claimPreview(stop: () => void): () => void {
  endPreview()
  const route = Navigation.getCurrentRoute()?.key
  const watches = [
    Navigation.subscribe(() => Navigation.getCurrentRoute()?.key !== route && end()),
    onAppState(state => state === 'background' && end()),
    performanceStore.subscribe((now, before) => now.emergencyEpoch > before.emergencyEpoch && end()),
    onInactivity(() => {
      pauseAutoplay()
      end()
    }),
  ]
  function release(): void {
    for (const unwatch of watches.splice(0)) unwatch()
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

/** Before anything else makes a sound. */
export const endPreview = (): void => endCurrent?.()

/** Hears of each key and each sign of a pointer. */
function onViewer(listener: () => void): () => void {
  const stops = [onKey(listener), onPointerActivity(listener)]
  return () => {
    for (const stop of stops) stop()
  }
}

function onInactivity(listener: () => void): () => void {
  let timer: ReturnType<typeof setTimeout> | undefined
  const wait = () => {
    clearTimeout(timer)
    timer = setTimeout(listener, INACTIVITY_MS)
  }
  wait()
  const stop = onViewer(wait)
  return () => {
    clearTimeout(timer)
    stop()
  }
}

let isAutoplayPaused = false

/** Nobody is there, or has answered whether they are still watching: no channel plays by itself until they are back. */
export function pauseAutoplay(): void {
  isAutoplayPaused = true
  const stopListening = onViewer(() => {
    isAutoplayPaused = false
    stopListening()
  })
}

export const mayAutoplay = (): boolean => !isAutoplayPaused && !isDecoderUsedByAudio()
