import { useEffect, useRef, useState } from 'react'
import type { ScreenElement } from '../schemas/descriptor/elements'

type Row = ScreenElement & { key: string }
type Listeners = {
  onHasContentChange?: (hasContent: boolean) => void
  /** What a single row says. Must keep its identity. */
  onContent: (rowKey: string, hasContent: boolean) => void
}

/** Gathers what the rows of a page say about their content, for the page's owner. Gives the function that they call. */
export function useRowContentTracker(rows: readonly Row[], { onHasContentChange, onContent }: Listeners) {
  const latest = useRef({ rows, onHasContentChange })
  latest.current = { rows, onHasContentChange }
  const [reports] = useState(() => new Map<string, boolean>())
  const [tell] = useState(() => ({
    content: () => latest.current.onHasContentChange?.(latest.current.rows.some(row => reports.get(row.key))),
    onDataChange(rowKey: string, hasContent: boolean) {
      if (reports.get(rowKey) === hasContent) return
      reports.set(rowKey, hasContent)
      onContent(rowKey, hasContent)
      tell.content()
    },
  }))
  useEffect(() => {
    // A row that comes back tells anew.
    for (const key of reports.keys()) if (!rows.some(row => row.key === key)) reports.delete(key)
    if (reports.size > 0) tell.content()
  }, [rows, reports, tell])
  return tell.onDataChange
}
