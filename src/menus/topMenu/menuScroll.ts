// How a row of entries that is longer than its bar scrolls.

export type RowMeasures = { contentWidth: number; viewportWidth: number; scrollX: number }

/** In pixels: layouts are seldom whole numbers. */
const TOLERANCE = 1

export function computeMenuScrollAffordance({ contentWidth, viewportWidth, scrollX }: RowMeasures) {
  const end = contentWidth - viewportWidth
  const scrolls = viewportWidth > 0 && end > TOLERANCE
  return { canScrollLeft: scrolls && scrollX > TOLERANCE, canScrollRight: scrolls && scrollX < end - TOLERANCE }
}

type Entry = { itemX: number; itemWidth: number; edgeInset?: number }

/** The offset at which an entry shows whole, or at least its start. Null: the row stays where it is. */
export function computeScrollIntoViewOffset(measures: RowMeasures & Entry): number | null {
  const { itemX, itemWidth, viewportWidth, contentWidth, scrollX, edgeInset = 0 } = measures
  if (viewportWidth <= 0 || itemWidth <= 0) return null
  const showsStart = itemX - edgeInset
  const showsEnd = itemX + itemWidth + edgeInset - viewportWidth
  const isCutLeft = showsStart < scrollX - TOLERANCE
  if (!isCutLeft && showsEnd <= scrollX + TOLERANCE) return null
  const wanted = isCutLeft ? showsStart : Math.min(showsStart, showsEnd)
  const offset = Math.max(0, Math.min(wanted, contentWidth - viewportWidth))
  return Math.abs(offset - scrollX) < TOLERANCE ? null : offset
}

/** The row hugs its entries instead of filling the bar. */
export const isLimitedBackground = (width: string | undefined): boolean => width?.trim().toLowerCase() === 'limited'
