// What follows the focus as it moves over the rows: the band above them shows the focused item, and the menus hear
// how far down the viewer is.
import { useEffect, useRef, useState } from 'react'
import { scrollTracker } from '../../app/routes/scrollTracker'
import { isLinkedToHero } from '../../rails/linked/linkRails'
import { useLinkPreview } from '../../rails/linked/useLinkPreview'
import type { ElementStyling } from '../../schemas/descriptor/elements'
import { reportFocusedRow } from '../scrolling/scrollState'
import { useIsScreenFocusedRef } from '../useIsScreenFocusedRef'

/** The band changes when the focus rests. */
const PREVIEW_DELAY_MS = 200

export function useRailFocus(hasHero: boolean) {
  const { previewItem, showPreview, clearPreview } = useLinkPreview()
  const isScreenFocused = useIsScreenFocusedRef()
  const current = useRef({ hasHero })
  current.current = { hasHero }

  const [handlers] = useState(() => {
    let waiting: ReturnType<typeof setTimeout> | undefined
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
      onRowFocus(index: number, _event?: unknown, hasNoItems = false) {
        if (hasNoItems) hidePreview()
        if (!current.current.hasHero && isScreenFocused.current) reportFocusedRow(index)
      },
      onHeroFocus: hidePreview,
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
  return { ...handlers, previewItem }
}
