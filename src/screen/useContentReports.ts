import { useEffect, useRef, useState } from 'react'
import type { ScreenElement } from '../schemas/descriptor/elements'

type Row = ScreenElement & { key: string }
type Listener = { onHasContentChange?: (hasContent: boolean) => void }

/**
 * Gathers what the rows of a page say about their content, for the page's owner. Gives the function that they call, and
 * the rows that have said that they are empty.
 */
export function useContentReports(rows: readonly Row[], { onHasContentChange }: Listener) {
  const latest = useRef({ rows, onHasContentChange })
  latest.current = { rows, onHasContentChange }
  const [reports] = useState(() => new Map<string, boolean>())
  const [emptyRows, setEmptyRows] = useState<readonly string[]>([])
  const [tell] = useState(() => ({
    content: () => latest.current.onHasContentChange?.(latest.current.rows.some(row => reports.get(row.key))),
    onDataChange(rowKey: string, hasContent: boolean) {
      if (reports.get(rowKey) === hasContent) return
      reports.set(rowKey, hasContent)
      setEmptyRows(before => {
        const others = before.filter(key => key !== rowKey)
        if (!hasContent) return [...others, rowKey]
        return others.length < before.length ? others : before
      })
      tell.content()
    },
  }))
  useEffect(() => {
    // A row that comes back tells anew.
    for (const key of reports.keys()) if (!rows.some(row => row.key === key)) reports.delete(key)
    if (reports.size > 0) tell.content()
  }, [rows, reports, tell])
  return { onDataChange: tell.onDataChange, emptyRows }
}
