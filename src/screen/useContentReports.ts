import { useEffect, useRef, useState } from 'react'
import type { ScreenElement } from '../schemas/descriptor/elements'

type Row = ScreenElement & { key: string }
type Listeners = {
  onHasContentChange?: (hasContent: boolean) => void
  onVisibleRailsChange?: (listTypes: string[]) => void
}

/** Gathers what the rows of a page say about their content, for the page's owner. Gives the function that they call. */
export function useContentReports(rows: readonly Row[], listeners: Listeners) {
  const latest = useRef({ rows, ...listeners })
  latest.current = { rows, ...listeners }
  const [reports] = useState(() => new Map<string, boolean>())
  const [tell] = useState(() => ({
    content: () => latest.current.onHasContentChange?.(latest.current.rows.some(row => reports.get(row.key))),
    visibleRails() {
      const shown = latest.current.rows.filter(row => reports.get(row.key) !== false)
      latest.current.onVisibleRailsChange?.(shown.flatMap(({ styling }) => styling.content?.list?.type || []))
    },
    onDataChange(rowKey: string, hasContent: boolean) {
      if (reports.get(rowKey) === hasContent) return
      reports.set(rowKey, hasContent)
      tell.content()
      tell.visibleRails()
    },
  }))
  useEffect(() => {
    // A row that comes back tells anew.
    for (const key of reports.keys()) if (!rows.some(row => row.key === key)) reports.delete(key)
    if (reports.size > 0) tell.content()
    tell.visibleRails()
  }, [rows, reports, tell])
  return tell.onDataChange
}
