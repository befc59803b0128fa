import { useEffect, useRef, useState } from 'react'
import type { ScreenElement } from '../../base/schemas/descriptor/elements'

type Row = ScreenElement & { key: string }
type Listeners = {
  onHasContentChange?: (hasContent: boolean) => void
  /** A function that is passed later is ignored. */
  onContent: (rowKey: string, hasContent: boolean) => void
}

/** Collects which rows have content, and notifies the listeners. */
export function useRowContentTracker(rows: readonly Row[], { onHasContentChange, onContent }: Listeners) {
  const latest = useRef({ rows, onHasContentChange })
  latest.current = { rows, onHasContentChange }
  const [reports] = useState(() => new Map<string, boolean>())
  const [callbacks] = useState(() => ({
    notifyOwner: () => latest.current.onHasContentChange?.(latest.current.rows.some(row => reports.get(row.key))),
    onDataChange(rowKey: string, hasContent: boolean) {
      if (reports.get(rowKey) === hasContent) return
      reports.set(rowKey, hasContent)
      onContent(rowKey, hasContent)
      callbacks.notifyOwner()
    },
  }))
  useEffect(() => {
    // Forgets removed rows.
    for (const key of reports.keys()) if (!rows.some(row => row.key === key)) reports.delete(key)
    if (reports.size > 0) callbacks.notifyOwner()
  }, [rows, reports, callbacks])
  return callbacks.onDataChange
}
