// A phone's browser that is held sideways shows the page turned by a quarter, so that it stays upright for the viewer.
// Fingers are still reported by where they are in the window.
type Finger = { clientX: number; clientY: number }

const isPageTurned = (): boolean => {
  const root = document.getElementById('root')
  return root !== null && getComputedStyle(root).transform.startsWith('matrix(')
}

/** Whether the page is higher than wide, for the viewer. */
export const isPageUpright = (): boolean => innerHeight > innerWidth || isPageTurned()

/** Gives what tells how far a finger has come since, along the page: to the right and downwards. */
export function measureDragFrom(from: Finger): (to: Finger) => { x: number; y: number } {
  const isTurned = isPageTurned()
  return to => {
    const [x, y] = [to.clientX - from.clientX, to.clientY - from.clientY]
    return isTurned ? { x: -y, y: x } : { x, y }
  }
}

/** Where a finger or the mouse is on the bar that hears of it, from the bar's left end, and how wide that is. */
export function positionOnBar({ currentTarget, clientX, clientY }: Finger & { currentTarget: Element }) {
  const { left, bottom, width, height } = currentTarget.getBoundingClientRect()
  return isPageTurned() ? { x: bottom - clientY, width: height } : { x: clientX - left, width }
}
