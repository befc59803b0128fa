// One cell fills the view, and a swipe leads to the next. The browser itself scrolls, so that a cell follows the finger
// however busy the page is.
import {
  type CSSProperties,
  type ReactNode,
  type Ref,
  useEffectEvent,
  useImperativeHandle,
  useLayoutEffect,
  useRef,
} from 'react'
import { observeLayout } from '../../focus/layoutEvents'
import './ReelsPager.css'

/** Drawn before and after the cell in view. */
const DRAWN_AROUND = 3

export type PagerHandle = { scrollTo(index: number, behavior: ScrollBehavior): void }

type Props<Item> = {
  ref: Ref<PagerHandle>
  items: readonly Item[]
  /** The cell in view. */
  index: number
  /** As soon as more than half of another cell is in view. */
  onIndexChange: (index: number) => void
  children: (item: Item, index: number) => ReactNode
}

/** The cells follow each other downwards, or across where a browser's page is turned; the other way there is nothing. */
const placeOf = (view: HTMLElement) => view.scrollTop / view.clientHeight + view.scrollLeft / view.clientWidth

const scrollTo = (view: HTMLElement, place: number, behavior: ScrollBehavior) =>
  view.scrollTo({ top: place * view.clientHeight, left: place * view.clientWidth, behavior })

export function ReelsPager<Item extends { key: string }>(props: Props<Item>) {
  const { ref, items, index, onIndexChange, children } = props
  const view = useRef<HTMLDivElement>(null)
  const placedHeight = useRef(0)
  useImperativeHandle(ref, () => ({
    scrollTo: (index, behavior) => view.current && scrollTo(view.current, index, behavior),
  }))
  // Without a connection the feed may have been empty for a while. And whoever turns the phone stays at their reel.
  const goToIndex = useEffectEvent((view: HTMLElement) => {
    placedHeight.current = view.clientHeight
    scrollTo(view, index, 'auto')
  })
  useLayoutEffect(() => observeLayout(view.current!, () => goToIndex(view.current!)), [])
  const first = Math.max(0, index - DRAWN_AROUND)
  return (
    <div
      ref={view}
      className="reels-pager"
      data-testid="verticalreels_list"
      onScroll={({ currentTarget: view }) => {
        // A phone that turns scrolls too, before the list is back at its reel.
        if (view.clientHeight === placedHeight.current) onIndexChange(Math.round(placeOf(view)))
      }}
    >
      {items.slice(first, index + DRAWN_AROUND + 1).map((item, place) => (
        <div key={item.key} className="reels-cell" style={{ '--place': first + place } as CSSProperties}>
          {children(item, first + place)}
        </div>
      ))}
    </div>
  )
}
