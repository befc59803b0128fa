import { useCallback, useState } from 'react'
import { isTV } from '../../base/app/device/platform'
import { getInputCount } from '../../kit/focus/focus'
import { canTakeFocus } from './elementMap'

/**
 * Finds the row that takes the first focus of a page: the first one with content. Many rows only turn out to be empty
 * after they have loaded, such as the favourites of a new viewer. `firstFocus` lets the row's first tile take the
 * focus.
 */
export function useFirstFocusRow<Row extends { key: string; kind: string }>(
  rows: readonly Row[],
  hasPreferredFocus = true,
) {
  const [firstFocus] = useState(() => createFirstFocus(hasPreferredFocus))
  const [emptyRows, setEmptyRows] = useState<readonly string[]>([])
  const onContent = useCallback((rowKey: string, hasContent: boolean) => {
    setEmptyRows(before => {
      if (before.includes(rowKey) === !hasContent) return before
      return hasContent ? before.filter(key => key !== rowKey) : [...before, rowKey]
    })
  }, [])
  const firstRow = rows.find(({ key, kind }) => canTakeFocus(kind) && !emptyRows.includes(key))
  return { firstRow, firstFocus, onContent }
}

/**
 * Rows appear in the order in which their lists load. On a television, the focus therefore moves on to a row that
 * appears above the first one, until the viewer's next input. Elsewhere the viewer may have scrolled in the meantime.
 */
function createFirstFocus(isWanted: boolean) {
  let takenAt: number | undefined
  return {
    get value() {
      return isWanted && (takenAt === undefined || (isTV() && takenAt === getInputCount()))
    },
    get isTaken() {
      return takenAt !== undefined
    },
    consume() {
      takenAt ??= getInputCount()
    },
  }
}
