// What follows the focus as it moves over the rows: pictures are loaded around it, the band above the rows shows the
// focused item, and the menus hear how far down the viewer is.
import { useEffect, useMemo, useRef, useState } from 'react'
import { isTV, isWebTV } from '../../app/device/platform'
import { imageLoadGate } from '../../app/performance/imageLoadGate'
import { scrollTracker } from '../../app/routes/scrollTracker'
import { isLinkedToHero } from '../../rails/linkRails'
import { RailHydrationStore } from '../../rails/RailHydrationStore'
import { useLinkPreview } from '../../rails/useLinkPreview'
import type { ElementStyling } from '../../schemas/descriptor/elements'
import { reportFocusedRow } from '../scrollState'
import { useIsScreenFocusedRef } from '../useIsScreenFocusedRef'
import type { Row } from './rows'

/** The band changes when the focus rests. */
const PREVIEW_DELAY_MS = 200

export function useRailFocus(rows: readonly Row[], hasHero: boolean) {
  const { previewItem, showPreview, clearPreview } = useLinkPreview()
  const isScreenFocused = useIsScreenFocusedRef()
  const focusedRow = useRef<FocusedRow>({ index: 0 })
  const hydration = useHydration(rows, focusedRow)
  const current = useRef({ rows, hydration, hasHero })
  current.current = { rows, hydration, hasHero }

  const [handlers] = useState(() => {
    let waiting: ReturnType<typeof setTimeout> | undefined
    const reachRow = (index: number) => {
      const { rows, hydration } = current.current
      focusedRow.current = { index, id: rows[index]?.id }
      hydration?.onRailFocused(index, imageLoadGate.isPaused())
    }
    const hidePreview = () => {
      clearTimeout(waiting)
      clearPreview()
    }
    return {
      onItemFocus(item: unknown, styling: ElementStyling) {
        if (!isLinkedToHero(styling)) return hidePreview()
        clearTimeout(waiting)
        waiting = setTimeout(() => showPreview(item, styling), PREVIEW_DELAY_MS)
      },
      /** `hasNoItems`: the row shows something else than a catalogue's items. */
      onRowFocus(index: number, hasNoItems = false) {
        reachRow(index)
        if (hasNoItems) hidePreview()
        if (!current.current.hasHero && isScreenFocused.current) reportFocusedRow(index)
      },
      onHeroFocus() {
        reachRow(0)
        hidePreview()
      },
      onScroll(offset: number) {
        if (current.current.hasHero && isScreenFocused.current) scrollTracker.report(offset)
      },
      stop: () => clearTimeout(waiting),
    }
  })
  useEffect(
    () => () => {
      handlers.stop()
      scrollTracker.reset()
    },
    [handlers],
  )
  return { ...handlers, previewItem, hydration }
}

/** The row may stand elsewhere when others come or go. */
type FocusedRow = { index: number; id?: string }

/** Only televisions with an own application hold pictures back by rows. */
function useHydration(rows: readonly Row[], focusedRow: { current: FocusedRow }): RailHydrationStore | null {
  const store = useMemo(() => {
    if (!isTV() || isWebTV() || rows.length === 0) return null
    const { index, id } = focusedRow.current
    const now = rows.findIndex(row => row.id === id)
    return new RailHydrationStore(rows.length, now < 0 ? index : now)
  }, [rows, focusedRow])
  useEffect(() => () => store?.destroy(), [store])
  return store
}
