// Makes the browser's back button, and a phone's back gesture, act as the back key. While `canClose` returns true, the
// history has an extra entry with the page's own address, which the button leaves instead of the site.
import { dispatchBackPress } from './backKey'

const EXTRA_ENTRY_STATE = 'closes'
/**
 * If the page is still there this long after `beforeunload`, it counts as staying: links to another application or to a
 * file also fire that event.
 */
const LEAVING_LIMIT_MS = 10_000

let isPressing = false
/** Whether the press on back that is being handled has arrived as a step back in the history. */
export const isBackButtonPress = () => isPressing

const isOnExtraEntry = () => history.state === EXTRA_ENTRY_STATE

/** The returned `review` has to be called when the result of `canClose` may have changed. */
export function captureBackButton(canClose: () => boolean) {
  /** The address of the extra entry while that is the current one. */
  let extraEntryAddress = isOnExtraEntry() ? location.href : undefined
  /** True while this module itself moves through the history. */
  let isStepping = false
  /** True when the viewer has just left the extra entry, which is still the next one in the history. */
  let isExtraEntryNext = false
  let timer: ReturnType<typeof setTimeout> | undefined
  /** Runs while the page may be about to unload. */
  let unloadTimer: ReturnType<typeof setTimeout> | undefined

  function step(delta: number): void {
    // A step through the history would cancel the navigation that has begun.
    if (unloadTimer) return
    isStepping = true
    history.go(delta)
  }

  function settle(): void {
    if (isStepping) return
    const isWanted = canClose()
    if (isWanted && !isOnExtraEntry()) {
      // The extra entry that was just left is used again: with a new one that was added without a press, the next step
      // back could leave the site.
      if (isExtraEntryNext) step(1)
      else {
        history.pushState(EXTRA_ENTRY_STATE, '')
        extraEntryAddress = location.href
      }
    } else if (!isWanted && isOnExtraEntry()) step(-1)
    isExtraEntryNext = false
  }

  // Delayed, because a dialog may close to open another one.
  function review(): void {
    clearTimeout(timer)
    timer = setTimeout(settle)
  }

  function onBeforeUnload(): void {
    clearTimeout(unloadTimer)
    unloadTimer = setTimeout(onPageStays, LEAVING_LIMIT_MS)
  }

  function onPageStays(): void {
    clearTimeout(unloadTimer)
    unloadTimer = undefined
    review()
  }

  function onPopState(): void {
    // A changed fragment also fires `popstate`, but it leads to another address.
    const isPressed = !isStepping && !isOnExtraEntry() && extraEntryAddress === location.href
    isStepping = false
    extraEntryAddress = isOnExtraEntry() ? location.href : undefined
    isExtraEntryNext = isPressed
    isPressing = isPressed
    if (isPressed) dispatchBackPress('history')
    isPressing = false
    onPageStays()
  }

  window.addEventListener('popstate', onPopState)
  window.addEventListener('beforeunload', onBeforeUnload)
  review()
  return {
    review,
    release(): void {
      clearTimeout(timer)
      clearTimeout(unloadTimer)
      window.removeEventListener('popstate', onPopState)
      window.removeEventListener('beforeunload', onBeforeUnload)
    },
  }
}
