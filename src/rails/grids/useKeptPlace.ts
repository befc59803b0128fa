// Keeps a grid at the same tiles when a turned tablet or a resized window builds its page anew or changes its columns.
import { type RefObject, useLayoutEffect } from 'react'
import { useOpenedWith } from '../../app/routes/useOpenedWith'
import type { FocusToken } from '../../components/Pressable'
import type { ListHandle } from '../../focus/lists/ItemSizeEvaluator'

/** Gives what has to hear how far the grid is scrolled. */
export function useKeptPlace(
  list: RefObject<ListHandle | null>,
  columns: number,
  rowHeight: number,
  firstFocus: FocusToken,
) {
  // The first tile in sight, among rows of this height. Scrolling changes it without drawing anything.
  const [place] = useOpenedWith(() => ({ item: 0, rowHeight }), 'grid')
  // The first tile would bring itself into sight.
  if (place.item > 0 && place.rowHeight !== rowHeight) firstFocus.consume()
  useLayoutEffect(() => {
    const isLost = place.item > 0 && place.rowHeight !== rowHeight
    place.rowHeight = rowHeight
    if (isLost) list.current?.scrollToIndex({ index: place.item, animated: false })
    // Another category of the page has rows of the same height, and begins at its top.
    else place.item = 0
  }, [place, list, rowHeight])

  return (offset: number) => {
    if (place.rowHeight !== rowHeight) return
    const row = Math.round(offset / rowHeight)
    // Turned back, it shows what it did before, though that didn't begin a row meanwhile.
    if (Math.floor(place.item / columns) !== row) place.item = row * columns
  }
}
