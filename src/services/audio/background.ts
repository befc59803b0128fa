// Controls audio while the application is in the background.
import { elapsedTimeMs } from '../../base/app/clocks/deviceClock'
import { isTV } from '../../base/app/device/platform'
import { type ForegroundState, onAppState } from '../../base/host/appState'
import { audioCore } from './audioCore'
import { mayAutoResumeUnit, shouldPlay, unloadAudio } from './playback'
import { clearTimer, type PlayingUnit, playingUnit } from './playingUnit'
import { pauseAudio, resume } from './transport'

export const listenToAppState = (): (() => void) =>
  onAppState(state => {
    const unit = playingUnit()
    if (unit) (isTV() ? suspendInBackground : continueInBackground)(unit, state)
  })

/** Unloads the audio in the background, as another application on the television may need the decoder. */
function suspendInBackground(unit: PlayingUnit, state: ForegroundState): void {
  if (state === 'active') {
    if (unit.pendingAutoResume === 'system' && mayAutoResumeUnit(unit)) resume()
    return
  }
  if (unit.phase === 'locked') return
  // The system may have paused the audio already.
  const willResume = shouldPlay(unit) || unit.pendingAutoResume === 'system'
  pauseAudio()
  for (const name of ['retry', 'stall'] as const) clearTimer(unit, name)
  unit.attempt += 1
  unloadAudio()
  Object.assign(unit, {
    phase: 'unloaded',
    pendingAutoResume: willResume ? 'system' : undefined,
  } satisfies Partial<PlayingUnit>)
}

const LOCK_PAUSE_WINDOW_MS = 1000

/** Resumes media with video, which Chrome on Android and Safari on iOS pause when the phone is locked. */
function continueInBackground(unit: PlayingUnit, state: ForegroundState): void {
  const isPausedByLock =
    unit.pendingAutoResume === 'system' && elapsedTimeMs() - unit.lastPlayedAt < LOCK_PAUSE_WINDOW_MS
  const willResume = shouldPlay(unit) || isPausedByLock
  if (state === 'background' && unit.phase === 'playing' && willResume && audioCore().handle.paused) resume()
}
