// One cell fills the view, and a swipe leads to the next. The browser itself scrolls, so that a cell follows the finger
// however busy the page is.
import { type ReactNode, type Ref, useEffectEvent, useImperativeHandle, useLayoutEffect, useRef } from 'react'
import './ReelsPager.css'

/** Drawn before and after the cell in view. */
const DRAWN_AROUND = 3

export type PagerHandle = { scrollTo(index: number): void }

type Props<Item> = {
  ref: Ref<PagerHandle>
  items: readonly Item[]
  /** The cell in view. */
  index: number
  /** As soon as more than half of another cell is in view. */
  onIndexChange: (index: number) => void
  children: (item: Item, index: number) => ReactNode
}

export function ReelsPager<Item extends { key: string }>(props: Props<Item>) {
  const { ref, items, index, onIndexChange, children } = props
  const view = useRef<HTMLDivElement>(null)
  useImperativeHandle(ref, () => ({
    scrollTo(index) {
      const { current } = view
      current?.scrollTo({ top: index * current.clientHeight, behavior: 'smooth' })
    },
  }))
  // Without a connection the feed may have been empty for a while.
  const goToIndex = useEffectEvent((view: HTMLElement) => {
    view.scrollTop = index * view.clientHeight
  })
  useLayoutEffect(() => goToIndex(view.current!), [])
  const first = Math.max(0, index - DRAWN_AROUND)
  return (
    <div
      ref={view}
      className="reels-pager"
      data-testid="verticalreels_list"
      onScroll={({ currentTarget: { scrollTop, clientHeight } }) => onIndexChange(Math.round(scrollTop / clientHeight))}
    >
      {items.slice(first, index + DRAWN_AROUND + 1).map((item, place) => (
        <div key={item.key} className="reels-cell" style={{ top: `${100 * (first + place)}%` }}>
          {children(item, first + place)}
        </div>
      ))}
    </div>
  )
}
