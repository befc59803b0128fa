// Finds the cell of a list that an arrow key leads to from another cell.
import type { Direction } from '../nodes'

/** `columns`: more than 1 in a grid. Other lists have a single sequence of cells, `horizontal` or vertical. */
type Shape = { count: number; columns: number; horizontal: boolean }

/** Returns the same index if the focus stays in the cell, and undefined if it leaves the list. */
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
      // Beside a short last row there is no cell. The focus then moves to the last one, instead of leaving the grid.
      return column < columns - 1 ? Math.min(index + 1, last) : undefined
    case 'up':
      return index >= columns ? index - columns : undefined
    case 'down':
      // The last row may be shorter than the others. Down then leads to its last cell.
      return index - column + columns <= last ? Math.min(index + columns, last) : undefined
  }
}
