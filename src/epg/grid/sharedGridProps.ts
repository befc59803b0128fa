import type { Direction, FocusKeys } from '../../focus/nodes'
import type { GuideProgram } from '../service/normalizeRows'
import type { GuideGridPosition } from './gridMoves'
import type { GuideTheme } from './guideTheme'
import type { TimeFormat } from './timePages'

/** What all rows and cells have from their grid. It stays the same record while the grid looks the same. */
export type SharedGridProps = {
  theme: GuideTheme
  timeFormat: TimeFormat
  ribbons: Record<'live' | 'replay', string>
  /** Turns the page first, if the arrow leads to another one. */
  nextFocusFrom(from: GuideGridPosition, direction: Direction): FocusKeys | undefined
  onCellFocus(program: GuideProgram): void
  onCellPress(program: GuideProgram): void
}
