// Updates the components that show search results together, after the frame that renders a typed letter.
import { startTransition, useEffect, useEffectEvent, useState } from 'react'
import { shallowEqualLists } from '../../../../base/app/items/shallowEqualLists'
import { lazyModule } from '../../../../base/app/lazyCode/lazyComponent'
import { epgStore } from '../../../../base/app/stores/epgStore'
import { searchStore } from '../../../../base/app/stores/searchStore'
import type { RailDescriptor } from '../../../../base/schemas/descriptor/rail'

const readers = new Set<() => void>()
let isScheduled = false

function scheduleRead(): void {
  if (isScheduled || readers.size === 0) return
  isScheduled = true
  requestAnimationFrame(() =>
    setTimeout(() => {
      isScheduled = false
      startTransition(() => {
        for (const read of readers) read()
      })
    }),
  )
}

searchStore.subscribe(scheduleRead)
epgStore.subscribe(scheduleRead)

/**
 * Returns the result of `read`, and updates it together with the search rails. If `subject` is false or empty, there
 * are no updates.
 */
export function useSearchSelector<Value>(read: () => Value, subject: unknown = true): Value {
  const [value, setValue] = useState(read)
  const readAgain = useEffectEvent(() => setValue(before => keepIfSame(before, read())))
  useEffect(() => {
    if (!subject) return
    const reader = () => readAgain()
    readers.add(reader)
    scheduleRead()
    return () => void readers.delete(reader)
  }, [subject])
  return value
}

const keepIfSame = <Value>(before: Value, now: Value): Value =>
  Array.isArray(before) && Array.isArray(now) && shallowEqualLists(before, now) ? before : now

const results = lazyModule(() => import('./searchResults'))

export type ResultsRequest = { listsPeople: boolean; styling: RailDescriptor }

/** The results of each rendered rail. */
const shown = new Set<readonly object[]>()
export const countSearchResults = (): number => [...shown].flat().length

/** Undefined for a rail that doesn't show search results. */
export function useSearch(rail: ResultsRequest): readonly object[] | undefined {
  const isSearch = rail.styling.content?.type === 'Search'
  const resultsOf = isSearch ? results.read().getSearchRailResults : undefined
  const found = useSearchSelector(() => resultsOf?.(rail), isSearch && rail.styling)
  useEffect(() => {
    if (!found) return
    shown.add(found)
    return () => void shown.delete(found)
  }, [found])
  return found
}
