// Hides the focus while the viewer uses touch.
import { deviceInfo } from '../../../base/host/device'
import { onKey } from '../../../base/host/input/keys'
import './touch.css'

const setTouched = (isTouched: boolean) => document.documentElement.toggleAttribute('data-touched', isTouched)

export const isUsingTouch = () => document.documentElement.hasAttribute('data-touched')
export const showFocus = () => setTouched(false)

export function hideFocusOnTouch(): void {
  setTouched(deviceInfo.coarsePointer() && deviceInfo.maxTouchPoints() > 0)
  for (const name of ['pointerdown', 'pointermove'] as const) {
    document.addEventListener(name, event => setTouched(event.pointerType !== 'mouse'), true)
  }
  onKey(({ name }) => ARROWS.includes(name) && showFocus())
  // With touch, a long press belongs to the application, except in a text field and on text that can be copied.
  document.addEventListener('contextmenu', event => {
    const opensMenu = event.target instanceof Element && event.target.closest(':read-write, .for-reading')
    if (isUsingTouch() && !opensMenu) event.preventDefault()
  })
}

const ARROWS: readonly string[] = ['up', 'down', 'left', 'right']
