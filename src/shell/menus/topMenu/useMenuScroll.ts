// Keeps the active entry of a row visible, and tells in which directions the row can scroll.
import { useEffect, useRef, useState } from 'react'
import { s } from '../../../base/app/layout/sizes'
import type { ScrollHandle } from '../../../kit/focus/scrolling/ScrollView'
import { findActiveEntry } from '../activeEntry'
import { computeMenuScrollAffordance, computeScrollIntoViewOffset, type RowMeasures } from './menuScroll'

const EDGE_INSET = 20
/** The fraction of the row's viewport by which an arrow scrolls. */
const PAGE_FRACTION = 0.8

const measuresOf = (view: HTMLElement): RowMeasures => ({
  contentWidth: view.scrollWidth,
  viewportWidth: view.clientWidth,
  scrollX: view.scrollLeft,
})

export function useMenuScroll(activeMenu: string | undefined) {
  const list = useRef<ScrollHandle>(null)
  const [canScrollLeft, setLeft] = useState(false)
  const [canScrollRight, setRight] = useState(false)

  useEffect(() => {
    const view = list.current?.element
    const entry = view && activeMenu !== undefined && findActiveEntry(view)
    if (!view || !entry) return
    const entryMeasures = { itemX: entry.offsetLeft, itemWidth: entry.offsetWidth, edgeInset: s(EDGE_INSET) }
    const offset = computeScrollIntoViewOffset({ ...measuresOf(view), ...entryMeasures })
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
    scrollPage(direction: -1 | 1): void {
      const view = list.current?.element
      if (!view) return
      list.current?.scrollToOffset({
        offset: view.scrollLeft + direction * PAGE_FRACTION * view.clientWidth,
        animated: true,
      })
    },
  }
}
