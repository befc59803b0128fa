// Keeps the active entry of a row in view, and knows at which ends there is more.
import { useEffect, useRef, useState } from 'react'
import { s } from '../../app/layout/sizes'
import type { ScrollHandle } from '../../focus/scrolling/ScrollView'
import { activeEntryIn } from '../activeMenu'
import { computeMenuScrollAffordance, computeScrollIntoViewOffset, type RowMeasures } from './menuScroll'

const EDGE_INSET = 20
/** How much of the row's viewport an arrow scrolls. */
const PAGE = 0.8

/**
 * Read from the element at each call, so the figures are as current as its layout.
 */
const measuresOf = (view: HTMLElement): RowMeasures => ({
  contentWidth: view.scrollWidth,
  viewportWidth: view.clientWidth,
  scrollX: view.scrollLeft,
})

/**
 * The caller puts `list` on its scroll view and has to call `measure` when the row scrolls or
 * changes size: both flags start out false, and nothing in here updates them.
 */
export function useMenuScroll(activeMenu: string | undefined) {
  const list = useRef<ScrollHandle>(null)
  const [canScrollLeft, setLeft] = useState(false)
  const [canScrollRight, setRight] = useState(false)

  // Runs only when the active entry changes, so it doesn't undo scrolling by hand. A null offset
  // means that the entry is in view already.
  useEffect(() => {
    const view = list.current?.element
    const entry = view && activeMenu !== undefined && activeEntryIn(view)
    if (!view || !entry) return
    const place = { itemX: entry.offsetLeft, itemWidth: entry.offsetWidth, edgeInset: s(EDGE_INSET) }
    const offset = computeScrollIntoViewOffset({ ...measuresOf(view), ...place })
    if (offset !== null) list.current?.scrollToOffset({ offset, animated: true })
  }, [activeMenu])

  return {
    list,
    canScrollLeft,
    canScrollRight,
    measure(): void {
      const view = list.current?.element
      if (!view) return
      const affordance = computeMenuScrollAffordance(measuresOf(view))
      setLeft(affordance.canScrollLeft)
      setRight(affordance.canScrollRight)
    },
    // In a viewport of 500 this moves by 400, so a fifth of what was visible stays in sight. The
    // target isn't held within the row's ends here.
    scrollPage(direction: -1 | 1): void {
      const view = list.current?.element
      if (!view) return
      list.current?.scrollToOffset({ offset: view.scrollLeft + direction * PAGE * view.clientWidth, animated: true })
    },
  }
}
