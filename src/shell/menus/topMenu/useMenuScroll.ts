// Shows the active and the pressed entry of a row as a whole, and tells in which directions the row can scroll.
import { useCallback, useEffect, useRef, useState } from 'react'
import { s } from '../../../base/app/layout/sizes'
import type { ScrollHandle } from '../../../kit/focus/scrolling/ScrollView'
import { computeMenuScrollAffordance, computeScrollIntoViewOffset, type RowMeasures } from './menuScroll'

const EDGE_INSET = 20
/** The fraction of the row's viewport by which an arrow scrolls. */
const PAGE_FRACTION = 0.8

const contentOf = (view: HTMLElement) => view.firstElementChild as HTMLElement

// Doesn't use `scrollWidth`, which would include the transform of a running scroll animation.
const measuresOf = (view: HTMLElement): RowMeasures => ({
  contentWidth: contentOf(view).offsetWidth,
  viewportWidth: view.clientWidth,
  scrollX: view.scrollLeft,
})

export function useMenuScroll(activeIndex: number) {
  const list = useRef<ScrollHandle>(null)
  const [canScrollLeft, setLeft] = useState(false)
  const [canScrollRight, setRight] = useState(false)

  const showEntry = useCallback((index: number) => {
    const view = list.current?.element
    const entry = view && (contentOf(view).children[index] as HTMLElement | undefined)
    if (!entry) return
    const entryMeasures = { itemX: entry.offsetLeft, itemWidth: entry.offsetWidth, edgeInset: s(EDGE_INSET) }
    const offset = computeScrollIntoViewOffset({ ...measuresOf(view), ...entryMeasures })
    if (offset !== null) list.current?.scrollToOffset({ offset, animated: true })
  }, [])
  useEffect(() => showEntry(activeIndex), [showEntry, activeIndex])

  return {
    list,
    showEntry,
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
