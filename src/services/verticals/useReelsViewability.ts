import { useCallback, useState } from 'react'

type ViewabilityEvent = { viewableItems: readonly { index?: number | null }[] }

type ViewState = {
  currentIndex: number
  direction: 'down' | 'up'
  /** A new object makes the list scroll to the cell `to`. */
  jump?: { to: number }
}

const START: ViewState = { currentIndex: 0, direction: 'down' }

const viewabilityConfig = { itemVisiblePercentThreshold: 50 }

/** Finds the cell of a reel, or one near it. */
function findCell(feedIndexes: readonly number[], wanted = 0): number {
  const index = feedIndexes.findIndex(feedIndex => feedIndex >= wanted)
  return index < 0 ? feedIndexes.length - 1 : index
}

/** A new `resetKey` starts at the first cell. */
export function useReelsViewability(resetKey: unknown, feedIndexes: readonly number[]) {
  const [view, setView] = useState({ ...START, resetKey, feedIndexes })
  const isCurrent = view.resetKey === resetKey
  if (!isCurrent) setView({ ...START, resetKey, feedIndexes })
  else if (feedIndexes !== view.feedIndexes && feedIndexes.length > 0) {
    const to = findCell(feedIndexes, view.feedIndexes[view.currentIndex])
    setView({ ...view, feedIndexes, ...(to !== view.currentIndex && { currentIndex: to, jump: { to } }) })
  }

  const onViewableItemsChanged = useCallback(({ viewableItems: [first] }: ViewabilityEvent) => {
    const index = first?.index
    if (index == null) return
    setView(last =>
      index === last.currentIndex
        ? last
        : { ...last, currentIndex: index, direction: index > last.currentIndex ? 'down' : 'up' },
    )
  }, [])
  const { currentIndex, direction, jump } = isCurrent ? view : START
  return { currentIndex, direction, jump, onViewableItemsChanged, viewabilityConfig }
}
