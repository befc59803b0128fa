// A list of cells, which the browser itself scrolls.
import {
  type CSSProperties,
  type ReactNode,
  type Ref,
  useEffectEvent,
  useImperativeHandle,
  useLayoutEffect,
  useRef,
} from 'react'
import { observeLayout } from '../../../kit/focus/layoutEvents'
import './ReelsPager.css'

/** Number of cells that are rendered before and after the visible one. */
const RENDERED_AROUND = 3

export type PagerHandle = { scrollTo(index: number, behavior: ScrollBehavior): void }

type Props<Item> = {
  ref: Ref<PagerHandle>
  items: readonly Item[]
  /** The index of the visible cell. */
  index: number
  /** Called during scrolling with the index of the cell that fills most of the view. */
  onIndexChange: (index: number) => void
  children: (item: Item, index: number) => ReactNode
}

/** The number of cells by which the list is scrolled. In a rotated page, Chromium scrolls it horizontally. */
const scrolledCells = (view: HTMLElement) => view.scrollTop / view.clientHeight + view.scrollLeft / view.clientWidth

const scrollTo = (view: HTMLElement, index: number, behavior: ScrollBehavior) =>
  view.scrollTo({ top: index * view.clientHeight, left: index * view.clientWidth, behavior })

export function ReelsPager<Item extends { key: string }>(props: Props<Item>) {
  const { ref, items, index, onIndexChange, children } = props
  const view = useRef<HTMLDivElement>(null)
  const alignedHeight = useRef(0)
  useImperativeHandle(ref, () => ({
    scrollTo: (index, behavior) => view.current && scrollTo(view.current, index, behavior),
  }))
  // Returns to the visible cell after a change of the layout.
  const goToIndex = useEffectEvent((view: HTMLElement) => {
    alignedHeight.current = view.clientHeight
    scrollTo(view, index, 'auto')
  })
  useLayoutEffect(() => observeLayout(view.current!, () => goToIndex(view.current!)), [])
  const first = Math.max(0, index - RENDERED_AROUND)
  return (
    <div
      ref={view}
      className="reels-pager"
      data-testid="verticalreels_list"
      onScroll={({ currentTarget: view }) => {
        // Rotating the phone may also scroll the list, which isn't a swipe.
        if (view.clientHeight === alignedHeight.current) onIndexChange(Math.round(scrolledCells(view)))
      }}
    >
      {items.slice(first, index + RENDERED_AROUND + 1).map((item, offset) => (
        <div key={item.key} className="reels-cell" style={{ '--place': first + offset } as CSSProperties}>
          {children(item, first + offset)}
        </div>
      ))}
    </div>
  )
}
