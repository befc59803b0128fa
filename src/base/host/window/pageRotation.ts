// Converts coordinates for a page that is rotated by 90° to stay in portrait while a phone is held sideways.
type Finger = { clientX: number; clientY: number }

const isPageRotated = (): boolean => {
  const root = document.getElementById('root')
  return root !== null && getComputedStyle(root).transform.startsWith('matrix(')
}

/** Whether the page's layout is higher than wide. */
export const isPagePortrait = (): boolean => innerHeight > innerWidth || isPageRotated()

/** Returns a function that measures how far a finger has moved since, to the right and downwards on the page. */
export function measureDragFrom(from: Finger): (to: Finger) => { x: number; y: number } {
  const isRotated = isPageRotated()
  return to => {
    const [x, y] = [to.clientX - from.clientX, to.clientY - from.clientY]
    return isRotated ? { x: -y, y: x } : { x, y }
  }
}

/** Where a pointer is on the bar that receives its event, measured from the bar's left end, and how wide the bar is. */
export function pointerOffsetOnBar({ currentTarget, clientX, clientY }: Finger & { currentTarget: Element }) {
  const { left, bottom, width, height } = currentTarget.getBoundingClientRect()
  return isPageRotated() ? { x: bottom - clientY, width: height } : { x: clientX - left, width }
}

/** Converts the rectangle of an element or a line of text to its top, bottom and width on the page. */
export function rectOnPage(rect: DOMRect): Pick<DOMRect, 'top' | 'bottom' | 'width'> {
  return isPageRotated() ? { top: rect.left, bottom: rect.right, width: rect.height } : rect
}

/** Sets whether a phone's page turns with the device, instead of being rotated to stay in portrait. */
export function setTurningWithDevice(isTurning: boolean): void {
  if (typeof document !== 'undefined') document.documentElement.toggleAttribute('data-turns-with-device', isTurning)
}
