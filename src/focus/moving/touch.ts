// A finger needs no mark that says where the focus is. The focus still moves, and shows again with the next key or mouse.
import { deviceInfo } from '../../host/device'
import { onKey } from '../../host/input/keys'
import './touch.css'

const setTouched = (isTouched: boolean) => document.documentElement.toggleAttribute('data-touched', isTouched)

export const isTouched = () => document.documentElement.hasAttribute('data-touched')
/** A key moves the focus: the viewer has to see where. */
export const showFocus = () => setTouched(false)

export function followTouch(): void {
  setTouched(deviceInfo.coarsePointer() && deviceInfo.maxTouchPoints() > 0)
  for (const name of ['pointerdown', 'pointermove'] as const) {
    document.addEventListener(name, event => setTouched(event.pointerType !== 'mouse'), true)
  }
  onKey(({ name }) => ARROWS.includes(name) && showFocus())
  // A long press is the application's, except in a field.
  document.addEventListener('contextmenu', event => {
    if (isTouched() && !(event.target instanceof Element && event.target.matches(':read-write'))) event.preventDefault()
  })
}

const ARROWS: readonly string[] = ['up', 'down', 'left', 'right']

/**
 * For a bar that fingers are dragged along. A browser takes a quick drag for a fling, even where nothing scrolls, and
 * swallows the next tap to stop it.
 */
export function keepNextTap(bar: HTMLElement | null): (() => void) | undefined {
  if (!bar) return
  const hold = (event: TouchEvent) => {
    if (event.cancelable && getComputedStyle(bar).touchAction === 'none') event.preventDefault()
  }
  bar.addEventListener('touchmove', hold, { passive: false })
  return () => bar.removeEventListener('touchmove', hold)
}
