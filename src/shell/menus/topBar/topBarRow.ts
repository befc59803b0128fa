// The position of a row of buttons in a top bar, and where the focus goes from there.

/** The possible targets of "down" as focus keys, of which the first that exists on the page gets the focus. */
export const TOP_BAR_NEXT_FOCUS_DOWN = [
  'multirail',
  'slider-hero',
  'navigation-menu',
  'tv-guide-day-selector',
  'button-row',
  'audio-button-row',
  'settings-buttons',
  'search-bar',
  'content-screen',
] as const

/** The padding that centres a row in the window, if the row's viewport begins at `leftOffset`. */
export const computeCenterPad = (viewportWidth: number, rowWidth: number, leftOffset = 0): number =>
  rowWidth > 0 ? Math.max(0, (viewportWidth - rowWidth - leftOffset) / 2) : 0

/** If the row fits into its viewport, presses beside it go to the page below. */
export const computeScrollPointerEvents = (viewportWidth: number, rowWidth: number): 'auto' | 'box-none' =>
  viewportWidth > 0 && rowWidth > viewportWidth ? 'auto' : 'box-none'
