// A press may have to wait for a file before it can play. Each press and each step elsewhere makes the earlier ones
// stale: after a wait, a stale press must do nothing more.
import { addBackHandler } from '../../host/input/backKey'

let newest = 0

// Gives the token of this press.
export function beginMiniPlayerPress(): number {
  newest += 1
  return newest
}

export const isCurrentMiniPlayerPress = (token: number) => token === newest

export function cancelPendingMiniPlayerPresses(): void {
  newest += 1
}

// While a press waits, the back key takes it back, and does nothing else.
export function untilBack<Answer>(token: number, wait: Promise<Answer>): Promise<Answer> {
  const back = addBackHandler(() => {
    if (!isCurrentMiniPlayerPress(token)) return false
    cancelPendingMiniPlayerPresses()
    return true
  }, 'screen')
  return wait.finally(back.remove)
}
