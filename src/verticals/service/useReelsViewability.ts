import { useCallback, useState } from 'react'

type Notice = { viewableItems: readonly { index?: number | null }[] }

type Seen = {
  currentIndex: number
  direction: 'down' | 'up'
  /** Where the viewer's reel has gone without being swiped. */
  moved?: { to: number }
}

const START: Seen = { currentIndex: 0, direction: 'down' }

const viewabilityConfig = { itemVisiblePercentThreshold: 50 }

/** A reel that can't play without a connection gives way to the next one that can. */
function indexOfPlace(places: readonly number[], wanted = 0): number {
  const index = places.findIndex(place => place >= wanted)
  return index < 0 ? places.length - 1 : index
}

/**
 * Which cell is in view, and which way the viewer came. A new `resetKey` begins at the top again. When cells come or go
 * with the connection, the viewer stays at their reel, which its place tells.
 */
export function useReelsViewability(resetKey: unknown, places: readonly number[]) {
  const [seen, setSeen] = useState({ ...START, resetKey, places })
  const isCurrent = seen.resetKey === resetKey
  if (!isCurrent) setSeen({ ...START, resetKey, places })
  else if (places !== seen.places && places.length > 0) {
    const to = indexOfPlace(places, seen.places[seen.currentIndex])
    setSeen({ ...seen, places, ...(to !== seen.currentIndex && { currentIndex: to, moved: { to } }) })
  }

  const onViewableItemsChanged = useCallback(({ viewableItems: [first] }: Notice) => {
    const index = first?.index
    if (index == null) return
    setSeen(last =>
      index === last.currentIndex
        ? last
        : { ...last, currentIndex: index, direction: index > last.currentIndex ? 'down' : 'up' },
    )
  }, [])
  const { currentIndex, direction, moved } = isCurrent ? seen : START
  return { currentIndex, direction, moved, onViewableItemsChanged, viewabilityConfig }
}
