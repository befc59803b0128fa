// What sounds when another application comes to the front, or the phone is locked.
import { isTV } from '../../app/device/platform'
import { type ForegroundState, onAppState } from '../../host/appState'
import { audioCore } from './audioCore'
import { audioStore } from './audioStore'
import { mayAutoResumeUnit, unload } from './playback'
import { clearTimer, type PlayingUnit, playingUnit } from './playingUnit'
import { pauseAudio, resume } from './transport'

/** Until the returned function is called. */
export const followAppState = (): (() => void) =>
  onAppState(state => {
    const unit = playingUnit()
    if (unit) (isTV() ? suspendInBackground : continueInBackground)(unit, state)
  })

/**
 * On a television the sound and the decoder are those of the application in front. Music gives both back, and goes on when
 * the viewer does.
 */
function suspendInBackground(unit: PlayingUnit, state: ForegroundState): void {
  if (state === 'active') {
    if (unit.awaits === 'system' && mayAutoResumeUnit(unit)) resume()
    return
  }
  if (unit.phase === 'locked') return
  // The system may have paused it before.
  const goesOn = !audioStore.getState().paused || unit.awaits === 'system'
  pauseAudio()
  for (const name of ['retry', 'stall'] as const) clearTimer(unit, name)
  unit.attempt += 1
  unload()
  Object.assign(unit, { phase: 'broken', awaits: goesOn ? 'system' : undefined })
}

const JUST_NOW_MS = 1000

/** A phone that is locked pauses what has a picture. Its sound goes on, as that of all others does. */
function continueInBackground(unit: PlayingUnit, state: ForegroundState): void {
  const isPausedByLock = unit.awaits === 'system' && Date.now() - unit.soundedAt < JUST_NOW_MS
  const plays = !audioStore.getState().paused || isPausedByLock
  if (state === 'background' && unit.phase === 'running' && plays && audioCore().handle.paused) resume()
}
