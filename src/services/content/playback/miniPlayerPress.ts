// Presses that have to load something first. A press must do nothing after loading if the viewer has pressed another
// title meanwhile, or has gone to a page where the result isn't wanted.
import { isTV } from '../../../base/app/device/platform'
import { getPerfFlags } from '../../../base/app/performance/performanceFlags'
import { Navigation } from '../../../base/app/routes/navigation'
import { addBackHandler } from '../../../base/host/input/backKey'

let newest = 0

export const supportsMiniPlayer = (): boolean => !isTV() || getPerfFlags().backgroundAudio

/** Returns the token of this press. */
export function beginMiniPlayerPress(): number {
  newest += 1
  return newest
}

export const isCurrentMiniPlayerPress = (token: number) => token === newest

export function cancelPendingMiniPlayerPresses(): void {
  newest += 1
}

/**
 * Resolves with "overtaken" if the press is no longer the current one, or if the viewer is on another page, unless
 * `isWantedElsewhere` accepts the result there.
 */
export async function awaitUnlessSuperseded<Result>(
  loading: Promise<Result>,
  isWantedElsewhere: (result: Result) => boolean = () => false,
): Promise<Result | 'overtaken'> {
  const press = beginMiniPlayerPress()
  const page = Navigation.getCurrentRoute()?.key
  const result = await cancelOnBack(press, loading)
  const hasLeft = Navigation.getCurrentRoute()?.key !== page
  return isCurrentMiniPlayerPress(press) && (!hasLeft || isWantedElsewhere(result)) ? result : 'overtaken'
}

// The back key cancels the newest press while it loads, instead of leaving the page.
function cancelOnBack<Result>(token: number, loading: Promise<Result>): Promise<Result> {
  const back = addBackHandler(() => {
    if (!isCurrentMiniPlayerPress(token)) return false
    cancelPendingMiniPlayerPresses()
    return true
  }, 'screen')
  return loading.finally(back.remove)
}
