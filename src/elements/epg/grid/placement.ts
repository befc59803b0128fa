// Arranges a channel's programmes as the cells of one page of the grid.
import type { GuideProgram } from '../../../services/epg/guideChannels'
import type { PageConfig } from './timePages'

/** A cell of a row, with its times clipped to the page; a gap if it has no programme. */
export type PageProgram = { program?: GuideProgram; displayStart: number; displayEnd: number }

/** A programme is cut off where the next one starts. `programs` must be sorted by start. */
export function placePrograms(programs: readonly GuideProgram[], page: PageConfig): PageProgram[] {
  const { startTimestamp, endTimestamp } = page
  const onPage = programs.filter(({ title, start, end }) => title && end > startTimestamp && start < endTimestamp)
  const cells: PageProgram[] = []
  let coveredUntil = startTimestamp
  for (const [index, program] of onPage.entries()) {
    const displayStart = Math.max(program.start, startTimestamp)
    const displayEnd = Math.min(program.end, onPage[index + 1]?.start ?? endTimestamp)
    if (displayEnd <= displayStart) continue
    if (displayStart > coveredUntil) cells.push({ displayStart: coveredUntil, displayEnd: displayStart })
    cells.push({ program, displayStart, displayEnd })
    coveredUntil = displayEnd
  }
  if (coveredUntil < endTimestamp) cells.push({ displayStart: coveredUntil, displayEnd: endTimestamp })
  return cells
}

/** The times of the whole programme or, for a placeholder or a gap, those of the cell. */
export const programTimesOf = ({ program, displayStart, displayEnd }: PageProgram): { start: number; end: number } =>
  program && program.data.program_index >= 0 ? program : { start: displayStart, end: displayEnd }

export const isLive = (cell: PageProgram, now: number): boolean => {
  const { start, end } = programTimesOf(cell)
  return cell.program !== undefined && start <= now && now < end
}

/** The latest time up to `now` at which the appearance of a cell may have changed. */
export function lastVisualChange(cells: readonly PageProgram[], now: number): number {
  let last = 0
  for (const { program, displayStart, displayEnd } of cells) {
    if (!program) continue
    for (const time of [program.start, program.end, program.catchupFrom, displayStart, displayEnd]) {
      if (time <= now && time > last) last = time
    }
  }
  return last
}
