// A turned tablet and a resized window build a page anew, or its grid gets other columns. It goes on showing the same tiles.
import { type RefObject, useLayoutEffect } from 'react'
import { useRoute } from '../../app/routes/page'
import type { Route } from '../../app/routes/routeTree'
import type { ListHandle } from '../../focus/lists/ItemSizeEvaluator'

/** The first tile in sight, among rows of this height. */
const places = new WeakMap<Route, { item: number; rowHeight: number }>()

/** Gives what has to hear how far the grid is scrolled. */
export function useKeptPlace(list: RefObject<ListHandle | null>, columns: number, rowHeight: number) {
  const route = useRoute()
  useLayoutEffect(() => {
    if (!route) return
    const { item, rowHeight: before } = places.get(route) ?? { item: 0, rowHeight }
    const isLost = item > 0 && before !== rowHeight
    // Another category of the page has rows of the same height, and begins at its top.
    places.set(route, { item: isLost ? item : 0, rowHeight })
    if (isLost) list.current?.scrollToIndex({ index: item, animated: false })
  }, [route, list, rowHeight])

  return (offset: number) => {
    const known = route && places.get(route)
    if (known?.rowHeight !== rowHeight) return
    const row = Math.round(offset / rowHeight)
    // Turned back, it shows what it did before, though that didn't begin a row meanwhile.
    if (Math.floor(known.item / columns) !== row) places.set(route!, { item: row * columns, rowHeight })
  }
}
