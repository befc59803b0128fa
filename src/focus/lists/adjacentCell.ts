// Which cell of a list an arrow leads to from another one.
import type { Direction } from '../nodes'

/** `columns`: more than one in a grid. Other lists run in one line, `horizontal` or down the page. */
type Shape = { count: number; columns: number; horizontal: boolean }

/** The same cell where the focus stays, none where it leaves the list. */
export function adjacentCellIndex(index: number, direction: Direction, shape: Shape): number | undefined {
  const { count, columns, horizontal } = shape
  const last = count - 1
  if (columns === 1) {
    const [back, forward] = horizontal ? ['left', 'right'] : ['up', 'down']
    if (direction === back) return index > 0 ? index - 1 : undefined
    return direction === forward && index < last ? index + 1 : undefined
  }
  const column = index % columns
  switch (direction) {
    case 'left':
      return column > 0 ? index - 1 : undefined
    case 'right':
      // Right of a short last row lies nothing, but the grid goes on there.
      return column < columns - 1 ? Math.min(index + 1, last) : undefined
    case 'up':
      return index >= columns ? index - columns : undefined
    case 'down':
      // The last row may be shorter than the others.
      return index - column + columns <= last ? Math.min(index + columns, last) : undefined
  }
}
