import { useCallback, useState } from 'react'

type Notice = { viewableItems: readonly { index?: number | null }[] }

const START = { currentIndex: 0, direction: 'down' as 'down' | 'up' }

const viewabilityConfig = { itemVisiblePercentThreshold: 50 }

/** Which cell is in view, and which way the viewer came. A new `resetKey` begins at the top again. */
export function useReelsViewability(resetKey: unknown) {
  const [seen, setSeen] = useState({ ...START, resetKey })
  const isCurrent = seen.resetKey === resetKey
  if (!isCurrent) setSeen({ ...START, resetKey })

  const onViewableItemsChanged = useCallback(({ viewableItems: [first] }: Notice) => {
    const index = first?.index
    if (index == null) return
    setSeen(last =>
      index === last.currentIndex
        ? last
        : { ...last, currentIndex: index, direction: index > last.currentIndex ? 'down' : 'up' },
    )
  }, [])
  const { currentIndex, direction } = isCurrent ? seen : START
  return { currentIndex, direction, onViewableItemsChanged, viewabilityConfig }
}
