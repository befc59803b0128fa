// Presses that wait for a file before they can play. Each press and each step elsewhere makes the earlier ones stale:
// after a wait, a stale press must do nothing more.
import { isTV } from '../../app/device/platform'
import { getPerfFlags } from '../../app/performance/performanceFlags'
import { Navigation } from '../../app/routes/navigation'
import { addBackHandler } from '../../host/input/backKey'

let newest = 0

/** A television has no bar, and a weak one no entry in its menu: only the player could stop the sound there. */
export const hasMiniPlayer = (): boolean => !isTV() || getPerfFlags().backgroundAudio

/** Gives the token of this press. */
export function beginMiniPlayerPress(): number {
  newest += 1
  return newest
}

export const isCurrentMiniPlayerPress = (token: number) => token === newest

export function cancelPendingMiniPlayerPresses(): void {
  newest += 1
}

/**
 * Begins a press that has to wait for what it opens. "overtaken": the viewer has pressed something else meanwhile, has
 * taken the press back by the back key, or has gone to another page and isn't to be pulled away from it. `goesAlong` says
 * whether the answer is wanted there too.
 */
export async function awaitUnlessSuperseded<Answer>(
  wait: Promise<Answer>,
  goesAlong: (answer: Answer) => boolean = () => false,
): Promise<Answer | 'overtaken'> {
  const press = beginMiniPlayerPress()
  const page = Navigation.getCurrentRoute()?.key
  const answer = await untilBack(press, wait)
  const hasLeft = Navigation.getCurrentRoute()?.key !== page
  return isCurrentMiniPlayerPress(press) && (!hasLeft || goesAlong(answer)) ? answer : 'overtaken'
}

// The back key takes the press back, and does nothing else.
function untilBack<Answer>(token: number, wait: Promise<Answer>): Promise<Answer> {
  const back = addBackHandler(() => {
    if (!isCurrentMiniPlayerPress(token)) return false
    cancelPendingMiniPlayerPresses()
    return true
  }, 'screen')
  return wait.finally(back.remove)
}
