import { isPhone, isPWA, isPWATablet, isTablet, isTV, isWeb } from '../../base/app/device/platform'
import { getLandscapeModeWidth, getRealWidth, isPortraitLayout } from '../../base/app/layout/sizes'

type Layout = Partial<Record<`columns_${'browser' | 'mobile' | 'tablet' | 'television'}`, unknown>>

/** A count that is missing, zero or not a number means one column. */
function count(stored: unknown): number {
  const columns = Math.floor(Number(stored))
  return Number.isFinite(columns) && columns >= 1 ? columns : 1
}

export function getCorrectColumns({ layout }: { layout?: Layout }, tileType: string): number {
  if (isWeb() && !isPWA() && !isPWATablet()) return count(layout?.columns_browser)
  if (isTablet()) return tabletColumns(count(layout?.columns_tablet), tileType)
  if (isPhone()) return count(layout?.columns_mobile)
  return isTV() ? count(layout?.columns_television) : 1
}

function tabletColumns(baselineColumns: number, tileType: string): number {
  if (isPortraitLayout() && tileType === 'Widescreen') return 2
  if (isPortraitLayout() && tileType === 'Square') return baselineColumns
  return correctColumnsForWidth({
    currentWidth: getRealWidth('window'),
    landscapeWidth: getLandscapeModeWidth('window'),
    baselineColumns,
  })
}

type Widths = { currentWidth: number; landscapeWidth: number; baselineColumns?: unknown }

/** Reduces the number of columns in proportion to the window's width. */
function correctColumnsForWidth({ currentWidth, landscapeWidth, baselineColumns }: Widths): number {
  const maxColumns = count(baselineColumns)
  return landscapeWidth > 0 ? Math.min(maxColumns, count((currentWidth * maxColumns) / landscapeWidth)) : 1
}
