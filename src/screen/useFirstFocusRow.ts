import { useCallback, useState } from 'react'
import { canTakeFocus } from './elementMap'

/**
 * Finds the row that takes the first focus of a page: the first one with content. Many rows only turn out to be empty
 * after they have loaded, such as the favourites of a new viewer.
 */
export function useFirstFocusRow<Row extends { key: string; kind: string }>(rows: readonly Row[]) {
  const [emptyRows, setEmptyRows] = useState<readonly string[]>([])
  const onContent = useCallback((rowKey: string, hasContent: boolean) => {
    setEmptyRows(before => {
      if (before.includes(rowKey) === !hasContent) return before
      return hasContent ? before.filter(key => key !== rowKey) : [...before, rowKey]
    })
  }, [])
  return { firstRow: rows.find(({ key, kind }) => canTakeFocus(kind) && !emptyRows.includes(key)), onContent }
}
