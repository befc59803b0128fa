// Calculates where a row of tiles scrolls when an arrow is pressed.
import type { ListMetrics } from '../../focus/lists/ItemSizeEvaluator'

export type Alignment = 'start' | 'center'

export type ScrollTarget =
  { kind: 'start' } | { kind: 'end' } | { kind: 'index'; index: number } | { kind: 'offset'; x: number }

type Options = { alignment?: Alignment; paddingStart?: number }

/**
 * With the alignment "start" the row scrolls by about a page at most. With "center" it scrolls to the next or the
 * previous tile.
 */
export function computeScrollTarget(
  metrics: ListMetrics,
  direction: -1 | 1,
  { alignment = 'start', paddingStart = 0 }: Options = {},
): ScrollTarget | undefined {
  const { itemWidth, itemSeperatorSize, scrollOffset, viewportWidth, scrollableWidth, totalItemCount } = metrics
  const step = itemWidth + itemSeperatorSize
  if (step <= 0 || scrollableWidth <= 0 || totalItemCount === 0) return undefined

  const sideSpace = (viewportWidth - itemWidth) / 2
  const index =
    alignment === 'center'
      ? Math.max(0, Math.round((scrollOffset - paddingStart + sideSpace) / step)) + direction
      : Math.round(scrollOffset / step) + direction * Math.max(1, Math.floor(viewportWidth / step) - 1)
  if (index <= 0) return { kind: 'start' }
  if (index >= totalItemCount - 1) return { kind: 'end' }
  if (alignment === 'start') return { kind: 'index', index }
  return { kind: 'offset', x: Math.max(0, Math.min(scrollableWidth, paddingStart + index * step - sideSpace)) }
}
