// Updates what depends on the focused row: the link preview above the rows shows the focused item, and the menus know
// how far down the viewer is.
import { useEffect, useRef, useState } from 'react'
import { scrollTracker } from '../../../base/app/routes/scrollTracker'
import { FOCUS_DEBOUNCE_MS, useLinkPreview } from '../../rails/linked/useLinkPreview'
import { reportFocusedRow } from '../scrolling/scrollState'
import { useIsScreenFocusedRef } from '../useIsScreenFocusedRef'

/** `firstRow` is the index of the first row with content. */
export function useRailFocus(hasHero: boolean, firstRow: number) {
  const { previewItem, showPreview, clearPreview } = useLinkPreview(FOCUS_DEBOUNCE_MS)
  const isScreenFocused = useIsScreenFocusedRef()
  const current = useRef({ hasHero, firstRow })
  current.current = { hasHero, firstRow }

  const [handlers] = useState(() => ({
    onItemFocus: showPreview,
    /** `hasNoItems`: the row shows something other than items of the catalogue. */
    onRowFocus(index: number, _event?: unknown, hasNoItems = false) {
      if (hasNoItems) clearPreview()
      const { hasHero, firstRow } = current.current
      if (!hasHero && isScreenFocused.current) reportFocusedRow(index === firstRow ? 0 : index)
    },
    onHeroFocus: clearPreview,
    onScroll(offset: number) {
      if (current.current.hasHero && isScreenFocused.current) scrollTracker.report(offset)
    },
  }))
  useEffect(() => () => scrollTracker.reset(), [])
  return { ...handlers, previewItem }
}
