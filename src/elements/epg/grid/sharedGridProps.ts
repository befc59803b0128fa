import type { Direction, FocusKeys } from '../../../kit/focus/nodes'
import type { GuideProgram } from '../../../services/epg/normalizeRows'
import type { GuideGridPosition } from './gridMoves'
import type { GuideTheme } from './guideTheme'
import type { TimeFormat } from './timePages'

/**
 * Data that the grid passes to all rows and cells. The object stays the same until the grid's appearance changes, so
 * they don't re-render in between.
 */
export type SharedGridProps = {
  theme: GuideTheme
  timeFormat: TimeFormat
  ribbons: Record<'live' | 'replay', string>
  /**
   * Returns the cell to which an arrow key moves the focus. If that cell belongs to other hours than the visible ones,
   * the grid turns to them first.
   */
  nextFocusFrom(from: GuideGridPosition, direction: Direction): FocusKeys | undefined
  onCellFocus(program: GuideProgram): void
  onCellPress(program: GuideProgram): void
}
