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

/** A shorter way doesn't tell yet where a drag leads. */
const DIRECTION_PX = 10

/**
 * For what fingers are dragged along. A browser takes a quick drag for a fling, even where nothing scrolls, and swallows
 * the next tap to stop it. A drag by which the element's `touchAction` lets the page scroll is left to the page.
 */
export function keepNextTap(element: HTMLElement | null): (() => void) | undefined {
  if (!element) return
  let start = { x: 0, y: 0 }
  let isHeld: boolean | undefined
  function begin({ touches }: TouchEvent): void {
    start = { x: touches[0]!.clientX, y: touches[0]!.clientY }
    isHeld = undefined
  }
  function hold(event: TouchEvent): void {
    const { clientX, clientY } = event.touches[0]!
    isHeld ??= isForElement(element!, Math.abs(clientX - start.x), Math.abs(clientY - start.y))
    if (isHeld && event.cancelable) event.preventDefault()
  }
  element.addEventListener('touchstart', begin, { passive: true })
  element.addEventListener('touchmove', hold, { passive: false })
  return () => {
    element.removeEventListener('touchstart', begin)
    element.removeEventListener('touchmove', hold)
  }
}

function isForElement(element: HTMLElement, x: number, y: number): boolean | undefined {
  const { touchAction } = getComputedStyle(element)
  if (touchAction === 'none') return true
  if (Math.max(x, y) < DIRECTION_PX) return undefined
  return touchAction === 'pan-y' ? x > y : touchAction === 'pan-x' && y > x
}
