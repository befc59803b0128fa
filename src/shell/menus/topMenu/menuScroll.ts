// Calculates how a row of menu entries scrolls if it is longer than its bar.

export type RowMeasures = { contentWidth: number; viewportWidth: number; scrollX: number }

/** In pixels. */
const TOLERANCE = 1

export function computeMenuScrollAffordance({ contentWidth, viewportWidth, scrollX }: RowMeasures) {
  const end = contentWidth - viewportWidth
  const scrolls = viewportWidth > 0 && end > TOLERANCE
  return { canScrollLeft: scrolls && scrollX > TOLERANCE, canScrollRight: scrolls && scrollX < end - TOLERANCE }
}

type Entry = { itemX: number; itemWidth: number; edgeInset?: number }

/** The scroll offset at which an entry is fully visible, or at least its start; null if the row needn't scroll. */
export function computeScrollIntoViewOffset(measures: RowMeasures & Entry): number | null {
  const { itemX, itemWidth, viewportWidth, contentWidth, scrollX, edgeInset = 0 } = measures
  if (viewportWidth <= 0 || itemWidth <= 0) return null
  const showsStart = itemX - edgeInset
  const showsEnd = itemX + itemWidth + edgeInset - viewportWidth
  const isCutLeft = showsStart < scrollX - TOLERANCE
  if (!isCutLeft && showsEnd <= scrollX + TOLERANCE) return null
  const target = isCutLeft ? showsStart : Math.min(showsStart, showsEnd)
  const offset = Math.max(0, Math.min(target, contentWidth - viewportWidth))
  return Math.abs(offset - scrollX) < TOLERANCE ? null : offset
}

/** Whether `background_width` asks for a row that is only as wide as its entries. */
export const isLimitedBackground = (width: string | undefined): boolean => width?.trim().toLowerCase() === 'limited'
