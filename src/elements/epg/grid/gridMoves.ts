import type { Direction } from '../../../kit/focus/nodes'
import type { GuideChannel } from '../../../services/epg/guideChannels'
import { isLive, type PageProgram, placePrograms } from './placement'
import { type PageConfig, pageCountOf, pageOf } from './timePages'

export const GRID_FOCUS_KEY = 'epg-grid'

/** `cell` is the index in the row, gaps included. */
export type GuideGridPosition = { pageIndex: number; row: number; cell: number }

export const cellKey = (row: number, cell: number) => `epg-${row}-${cell}`

/** Index of the cell with the programme at the time `now`, where the focus enters the grid. 0 if there is none. */
export const initialCellIndex = (row: GuideChannel | undefined, page: PageConfig, now: number): number =>
  Math.max(
    placePrograms(row?.programs ?? [], page).findIndex(
      ({ program, displayStart, displayEnd }) => program && displayStart <= now && now < displayEnd,
    ),
    0,
  )

type Grid = { rows: readonly GuideChannel[]; day: number; now: number }

/** Returns undefined if there is no programme in that direction. */
export function adjacentGridPosition(
  { rows, day, now }: Grid,
  from: GuideGridPosition,
  direction: Direction,
): GuideGridPosition | undefined {
  const cellsOf = (row: number, page: PageConfig) => placePrograms(rows[row]?.programs ?? [], page)
  const page = pageOf(day, from.pageIndex)
  const step = direction === 'right' || direction === 'down' ? 1 : -1

  if (direction === 'up' || direction === 'down') {
    const currentCell = cellsOf(from.row, page)[from.cell]
    for (let row = from.row + step; currentCell && rows[row]; row += step) {
      const cell = closestCell(currentCell, cellsOf(row, page), now)
      if (cell !== undefined) return { ...from, row, cell }
    }
    return undefined
  }
  for (let pageIndex = from.pageIndex; pageIndex >= 0 && pageIndex < pageCountOf(day); pageIndex += step) {
    const candidates = programIndexes(cellsOf(from.row, pageOf(day, pageIndex))).filter(
      cell => pageIndex !== from.pageIndex || Math.sign(cell - from.cell) === step,
    )
    const cell = step > 0 ? candidates[0] : candidates.pop()
    if (cell !== undefined) return { ...from, pageIndex, cell }
  }
  return undefined
}

const programIndexes = (cells: readonly PageProgram[]) => cells.flatMap(({ program }, index) => (program ? index : []))

const centre = ({ displayStart, displayEnd }: PageProgram) => (displayStart + displayEnd) / 2

/**
 * Returns the cell to which the focus moves in another row: from a programme on air to the one on air there, otherwise
 * to the nearest in time.
 */
function closestCell(currentCell: PageProgram, cells: readonly PageProgram[], now: number): number | undefined {
  const liveIndex = isLive(currentCell, now) ? cells.findIndex(cell => isLive(cell, now)) : -1
  if (liveIndex >= 0) return liveIndex
  const distance = (index: number) => Math.abs(centre(cells[index]!) - centre(currentCell))
  return programIndexes(cells).sort((one, other) => distance(one) - distance(other))[0]
}
