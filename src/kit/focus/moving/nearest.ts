// Chooses which of several rectangles an arrow key leads to.
import type { Direction } from '../nodes'

export type Rect = { left: number; top: number; right: number; bottom: number }

type Distances = { distance: number; offset: number; centres: number }

// `distance`: between the facing edges, in the direction of the arrow. `offset`: how far the rectangle lies beside the
// arrow's path, 0 if it is straight ahead. `centres`: between both centres, across the direction.
function distancesTo(from: Rect, to: Rect, direction: Direction): Distances | undefined {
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
    distance: Math.max(0, forward ? to[start] - from[end] : from[start] - to[end]),
    offset: Math.max(0, to[crossStart] - from[crossEnd] + 1, from[crossStart] - to[crossEnd] + 1),
    centres: Math.abs(to[crossStart] + to[crossEnd] - from[crossStart] - from[crossEnd]) / 2,
  }
}

/**
 * Candidates straight ahead have priority. Of the others, left and right only lead to those that are less than half the
 * height of `from` above or below it.
 */
export function nearestInDirection<T extends { rect: Rect }>(
  from: Rect,
  direction: Direction,
  candidates: readonly T[],
): T | undefined {
  const horizontal = direction === 'left' || direction === 'right'
  let best: T | undefined
  let bestCost = Number.POSITIVE_INFINITY
  let bestIsAhead = false
  for (const candidate of candidates) {
    const distances = distancesTo(from, candidate.rect, direction)
    if (!distances) continue
    const isAhead = distances.offset === 0
    if (!isAhead && (bestIsAhead || (horizontal && distances.offset > (from.bottom - from.top) / 2))) continue
    const cost =
      13 * distances.distance ** 2 + (isAhead ? distances.centres : distances.offset + distances.centres) ** 2
    if (cost < bestCost || (isAhead && !bestIsAhead)) {
      best = candidate
      bestCost = cost
      bestIsAhead = isAhead
    }
  }
  return best
}
