import type { Direction, FocusKeys } from '../../../kit/focus/nodes'
import type { GuideProgram } from '../../../services/epg/guideChannels'
import type { GuideGridPosition } from './gridMoves'
import type { GuideTheme } from './guideTheme'
import type { TimeFormat } from './timePages'

/** The data that the grid passes to its rows and cells, as a memoized object. */
export type SharedGridProps = {
  theme: GuideTheme
  timeFormat: TimeFormat
  ribbons: Record<'live' | 'replay', string>
  /** Returns where an arrow key moves the focus. If that cell belongs to other hours, the grid turns to them first. */
  nextFocusFrom(from: GuideGridPosition, direction: Direction): FocusKeys | undefined
  onCellFocus(program: GuideProgram): void
  onCellPress(program: GuideProgram): void
}
