// On a television the sound and the decoder are those of the application in front. Music gives both back, and goes on when
// the viewer does.
import { onAppState } from '../../host/appState'
import { audioStore } from './audioStore'
import { maySoundAgain, unload } from './playback'
import { clearTimer, playingUnit } from './playingUnit'
import { hold, resume } from './transport'

/** Until the returned function is called. */
export const followFront = (): (() => void) =>
  onAppState(state => {
    if (state === 'background') letGo()
    else if (playingUnit()?.awaits === 'system' && maySoundAgain(playingUnit()!)) resume()
  })

function letGo(): void {
  const unit = playingUnit()
  if (!unit || unit.phase === 'locked') return
  // The system may have paused it before.
  const goesOn = !audioStore.getState().paused || unit.awaits === 'system'
  hold()
  for (const name of ['retry', 'stall'] as const) clearTimer(unit, name)
  unit.attempt += 1
  unload()
  Object.assign(unit, { phase: 'broken', awaits: goesOn ? 'system' : undefined })
}
