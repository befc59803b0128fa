import type { Direction } from '../nodes'

/** `columns`: 1 in a rail. */
type Shape = { count: number; columns: number; horizontal: boolean }

/** Returns the same index if the focus stays in the cell, and undefined if that direction has no cell. */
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
      // At the end of a short last row the focus stays, instead of leaving the grid.
      return column < columns - 1 ? Math.min(index + 1, last) : undefined
    case 'up':
      return index >= columns ? index - columns : undefined
    case 'down':
      // If the last row is too short to have a cell below, down leads to its last cell.
      return index - column + columns <= last ? Math.min(index + columns, last) : undefined
  }
}
