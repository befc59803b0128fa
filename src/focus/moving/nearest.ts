// Which of several places a viewer means with an arrow.
import type { Direction } from '../nodes'

export type Rect = { left: number; top: number; right: number; bottom: number }

type Span = { gap: number; apart: number; centres: number }

// `gap`: how far ahead the place begins. `apart`: how far it lies beside the way, 0 where both overlap.
function span(from: Rect, to: Rect, direction: Direction): Span | undefined {
  const vertical = direction === 'up' || direction === 'down'
  const [start, end, crossStart, crossEnd] = vertical
    ? (['top', 'bottom', 'left', 'right'] as const)
    : (['left', 'right', 'top', 'bottom'] as const)
  const forward = direction === 'down' || direction === 'right'
  const isAhead = forward
    ? to[start] > from[start] && (to[start] >= from[end] - 1 || to[end] > from[end])
    : to[end] < from[end] && (to[end] <= from[start] + 1 || to[start] < from[start])
  if (!isAhead) return undefined
  return {
    gap: Math.max(0, forward ? to[start] - from[end] : from[start] - to[end]),
    apart: Math.max(0, to[crossStart] - from[crossEnd] + 1, from[crossStart] - to[crossEnd] + 1),
    centres: Math.abs(to[crossStart] + to[crossEnd] - from[crossStart] - from[crossEnd]) / 2,
  }
}

/**
 * The nearest place in that direction: one that lies straight ahead wins over any that doesn't. Left and right never
 * jump to another row, since up and down lead there.
 */
export function nearest<T extends { rect: Rect }>(
  from: Rect,
  direction: Direction,
  places: readonly T[],
): T | undefined {
  const horizontal = direction === 'left' || direction === 'right'
  let best: T | undefined
  let bestCost = Number.POSITIVE_INFINITY
  let bestIsAhead = false
  for (const place of places) {
    const way = span(from, place.rect, direction)
    if (!way) continue
    const isAhead = way.apart === 0
    if (!isAhead && (bestIsAhead || (horizontal && way.apart > (from.bottom - from.top) / 2))) continue
    const cost = 13 * way.gap ** 2 + (isAhead ? way.centres : way.apart + way.centres) ** 2
    if (cost < bestCost || (isAhead && !bestIsAhead)) {
      best = place
      bestCost = cost
      bestIsAhead = isAhead
    }
  }
  return best
}
