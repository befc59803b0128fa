// Where an arrow leads from a cell of the grid. Worked out at the key press, for the one or two rows that it concerns.
import type { Direction } from '../../focus/nodes'
import type { GuideChannel } from '../service/normalizeRows'
import { isLive, type PageProgram, placePrograms } from './placement'
import { type PageConfig, pageCountOf, pageOf } from './timePages'

export const GRID_KEY = 'epg-grid'

/** Gaps count in `cell`. */
export type GuideGridPosition = { pageIndex: number; row: number; cell: number }

export const cellKey = (row: number, cell: number) => `epg-${row}-${cell}`

/** The cell of a row at which the focus enters: what is on now, or the first one of a page that doesn't hold the present. */
export const entryCell = (row: GuideChannel | undefined, page: PageConfig, now: number): number =>
  Math.max(
    placePrograms(row?.programs ?? [], page).findIndex(
      ({ program, displayStart, displayEnd }) => program && displayStart <= now && now < displayEnd,
    ),
    0,
  )

type Grid = { rows: readonly GuideChannel[]; day: number; now: number }

/** Nothing where the grid ends. */
export function adjacentGridPosition(
  { rows, day, now }: Grid,
  from: GuideGridPosition,
  direction: Direction,
): GuideGridPosition | undefined {
  const cellsOf = (row: number, page: PageConfig) => placePrograms(rows[row]?.programs ?? [], page)
  const page = pageOf(day, from.pageIndex)
  const step = direction === 'right' || direction === 'down' ? 1 : -1

  if (direction === 'up' || direction === 'down') {
    const own = cellsOf(from.row, page)[from.cell]
    for (let row = from.row + step; own && rows[row]; row += step) {
      const cell = cellFacing(own, cellsOf(row, page), now)
      if (cell !== undefined) return { ...from, row, cell }
    }
    return undefined
  }
  for (let pageIndex = from.pageIndex; pageIndex >= 0 && pageIndex < pageCountOf(day); pageIndex += step) {
    const ahead = titled(cellsOf(from.row, pageOf(day, pageIndex))).filter(
      cell => pageIndex !== from.pageIndex || Math.sign(cell - from.cell) === step,
    )
    const cell = step > 0 ? ahead[0] : ahead.pop()
    if (cell !== undefined) return { ...from, pageIndex, cell }
  }
  return undefined
}

const titled = (cells: readonly PageProgram[]) => cells.flatMap(({ program }, index) => (program ? index : []))

const centre = ({ displayStart, displayEnd }: PageProgram) => (displayStart + displayEnd) / 2

/** From what is on air to what is on air; else the nearest in time, the earlier of two. */
function cellFacing(own: PageProgram, cells: readonly PageProgram[], now: number): number | undefined {
  const live = isLive(own, now) ? cells.findIndex(cell => isLive(cell, now)) : -1
  if (live >= 0) return live
  const distance = (index: number) => Math.abs(centre(cells[index]!) - centre(own))
  return titled(cells).sort((one, other) => distance(one) - distance(other))[0]
}
