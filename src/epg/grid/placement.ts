// Where a channel's programmes stand on a page.
import type { GuideProgram } from '../service/normalizeRows'
import type { PageConfig } from './timePages'

/** A cell of a row, its times cut to the page. Without a programme it is a gap, which takes no focus. */
export type PageProgram = { program?: GuideProgram; displayStart: number; displayEnd: number }

/** The cells cover the page once: what runs into the next programme ends there. `programs` are ordered by start. */
export function placePrograms(programs: readonly GuideProgram[], page: PageConfig): PageProgram[] {
  const { startTimestamp, endTimestamp } = page
  const onPage = programs.filter(({ title, start, end }) => title && end > startTimestamp && start < endTimestamp)
  const cells: PageProgram[] = []
  let filled = startTimestamp
  for (const [index, program] of onPage.entries()) {
    const displayStart = Math.max(program.start, startTimestamp)
    const displayEnd = Math.min(program.end, onPage[index + 1]?.start ?? endTimestamp)
    if (displayEnd <= displayStart) continue
    if (displayStart > filled) cells.push({ displayStart: filled, displayEnd: displayStart })
    cells.push({ program, displayStart, displayEnd })
    filled = displayEnd
  }
  if (filled < endTimestamp) cells.push({ displayStart: filled, displayEnd: endTimestamp })
  return cells
}

/** A programme's own times, whatever the page shows of it. A placeholder may reach into the programme that follows it. */
export const timesOf = ({ program, displayStart, displayEnd }: PageProgram): { start: number; end: number } =>
  program && program.data.program_index >= 0 ? program : { start: displayStart, end: displayEnd }

export const isLive = (cell: PageProgram, now: number): boolean => {
  const { start, end } = timesOf(cell)
  return cell.program !== undefined && start <= now && now < end
}

/** The last time up to `now` at which one of the cells changed its look. Until the next one, nothing is to be redrawn. */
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
