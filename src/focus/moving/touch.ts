// A finger needs no mark that says where the focus is. The focus still moves, and shows again with the next key or mouse.
import { deviceInfo } from '../../host/device'
import { onKey } from '../../host/input/keys'
import './touch.css'

const setTouched = (isTouched: boolean) => document.documentElement.toggleAttribute('data-touched', isTouched)

export const isUsingTouch = () => document.documentElement.hasAttribute('data-touched')
/** A key moves the focus: the viewer has to see where. */
export const showFocus = () => setTouched(false)

export function startTouch(): void {
  setTouched(deviceInfo.coarsePointer() && deviceInfo.maxTouchPoints() > 0)
  for (const name of ['pointerdown', 'pointermove'] as const) {
    document.addEventListener(name, event => setTouched(event.pointerType !== 'mouse'), true)
  }
  onKey(({ name }) => ARROWS.includes(name) && showFocus())
  // A long press is the application's, except in a field and on a text that can be copied.
  document.addEventListener('contextmenu', event => {
    const isOfBrowser = event.target instanceof Element && event.target.closest(':read-write, .for-reading')
    if (isUsingTouch() && !isOfBrowser) event.preventDefault()
  })
}

const ARROWS: readonly string[] = ['up', 'down', 'left', 'right']
