import { useCallback, useState } from 'react'
import { isTV } from '../../base/app/device/platform'
import { getInputCount } from '../../kit/focus/focus'
import { canTakeFocus } from './elementMap'

/** Finds the first row that can take the focus. */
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

/** On a television, a row that appears later above the first one can take over the focus. */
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
