// The browser's back button, which is also a phone's back gesture. While something can be closed the page stands on one
// extra history entry of the same address, and leaving that entry presses the back key. Otherwise the button leaves the
// site.
import { dispatchBackPress } from './backKey'

const MARK = 'closes'
/** What leads to another application, or to a file, begins like what leads away, but the page stays. */
const LEAVING_LIMIT_MS = 10_000

let isPressing = false
/** Whether the back key that is being answered is this button. */
export const isBackButtonPress = () => isPressing

const isOnExtraEntry = () => history.state === MARK

/** `review` is to be called whenever the answer of `canClose` may have changed. */
export function captureBackButton(canClose: () => boolean) {
  /** The address of the extra entry while the page stands on it, as it does after a reload there. */
  let heldAt = isOnExtraEntry() ? location.href : undefined
  /** A step of our own through the history is under way. */
  let isStepping = false
  /** The viewer has just left the extra entry, so it still lies ahead. */
  let liesAhead = false
  let timer: ReturnType<typeof setTimeout> | undefined
  /** Runs while the page waits to give way to another, or to itself anew. */
  let leaving: ReturnType<typeof setTimeout> | undefined

  function step(delta: number): void {
    // It would call that off.
    if (leaving) return
    isStepping = true
    history.go(delta)
  }

  function settle(): void {
    if (isStepping) return
    const isWanted = canClose()
    if (isWanted && !isOnExtraEntry()) {
      // Browsers skip an entry that was left for a new one without a touch or a click: the next press would leave the site.
      if (liesAhead) step(1)
      else {
        history.pushState(MARK, '')
        heldAt = location.href
      }
    } else if (!isWanted && isOnExtraEntry()) step(-1)
    liesAhead = false
  }

  // Not at once: one dialog often closes for another.
  function review(): void {
    clearTimeout(timer)
    timer = setTimeout(settle)
  }

  function leave(): void {
    clearTimeout(leaving)
    leaving = setTimeout(stay, LEAVING_LIMIT_MS)
  }

  function stay(): void {
    clearTimeout(leaving)
    leaving = undefined
    review()
  }

  function arrive(): void {
    // A changed fragment is a step forward, to another address.
    const isPressed = !isStepping && !isOnExtraEntry() && heldAt === location.href
    isStepping = false
    heldAt = isOnExtraEntry() ? location.href : undefined
    liesAhead = isPressed
    isPressing = isPressed
    if (isPressed) dispatchBackPress('history')
    isPressing = false
    stay()
  }

  window.addEventListener('popstate', arrive)
  window.addEventListener('beforeunload', leave)
  review()
  return {
    review,
    release(): void {
      clearTimeout(timer)
      clearTimeout(leaving)
      window.removeEventListener('popstate', arrive)
      window.removeEventListener('beforeunload', leave)
    },
  }
}
