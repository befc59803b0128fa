// Updates the link preview and the menus when the focus moves.
import { useEffect, useRef, useState } from 'react'
import { useIsCoveredRef } from '../../../base/app/routes/page'
import { scrollTracker } from '../../../base/app/routes/scrollTracker'
import { FOCUS_DEBOUNCE_MS, useLinkPreview } from '../../rails/linked/useLinkPreview'

/** `firstRow` is the index of the first row that can take the focus, or -1. */
export function useRailFocus(hasHero: boolean, firstRow: number) {
  const { previewItem, showPreview, clearPreview } = useLinkPreview(FOCUS_DEBOUNCE_MS)
  const isCovered = useIsCoveredRef()
  const current = useRef({ hasHero, firstRow })
  current.current = { hasHero, firstRow }

  const [handlers] = useState(() => ({
    onItemFocus: showPreview,
    /** With `hasNoItems`, the link preview disappears. */
    onRowFocus(index: number, _event?: unknown, hasNoItems = false) {
      if (hasNoItems) clearPreview()
      const { hasHero, firstRow } = current.current
      if (!hasHero && !isCovered.current) scrollTracker.reportRow(index === firstRow ? 0 : index)
    },
    onHeroFocus: clearPreview,
    onScroll(offset: number) {
      if (current.current.hasHero && !isCovered.current) scrollTracker.report(offset)
    },
  }))
  useEffect(() => () => scrollTracker.reset(), [])
  return { ...handlers, previewItem }
}
