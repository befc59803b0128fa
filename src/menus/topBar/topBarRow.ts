// Where a top bar's row of buttons stands, and where it leads.

/** The first of these that the page has is where "down" leads. */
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

/** The space before the row that puts it into the middle of the window, whose first `leftOffset` the viewport lacks. */
export const computeCenterPad = (viewportWidth: number, rowWidth: number, leftOffset = 0): number =>
  rowWidth > 0 ? Math.max(0, (viewportWidth - rowWidth - leftOffset) / 2) : 0

/** A row that fits leaves the space around it to the page beneath. */
export const computeScrollPointerEvents = (viewportWidth: number, rowWidth: number): 'auto' | 'box-none' =>
  viewportWidth > 0 && rowWidth > viewportWidth ? 'auto' : 'box-none'
