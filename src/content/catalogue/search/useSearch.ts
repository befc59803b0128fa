// Keeps what shows search results filled. The letter that a viewer types is drawn first: what it finds follows after that
// frame, everywhere at once.
import { startTransition, useEffect, useEffectEvent, useState } from 'react'
import { shallowEqualLists } from '../../../app/items/shallowEqualLists'
import { lazyModule } from '../../../app/lazyCode/lazyComponent'
import { epgStore } from '../../../app/stores/epgStore'
import { searchStore } from '../../../app/stores/searchStore'
import type { RailDescriptor } from '../../../schemas/descriptor/rail'

const readers = new Set<() => void>()
let isDue = false

function readSoon(): void {
  if (isDue || readers.size === 0) return
  isDue = true
  requestAnimationFrame(() =>
    setTimeout(() => {
      isDue = false
      startTransition(() => {
        for (const read of readers) read()
      })
    }),
  )
}

searchStore.subscribe(readSoon)
epgStore.subscribe(readSoon)

/**
 * What `read` makes of the search, always as old as what the rails show. A list stays the same while its items do.
 * It reads anew for another `subject`, and without one never again.
 */
export function useSearchSelector<Value>(read: () => Value, subject: unknown = true): Value {
  const [value, setValue] = useState(read)
  const readAgain = useEffectEvent(() => setValue(before => unlessSame(before, read())))
  useEffect(() => {
    if (!subject) return
    const reader = () => readAgain()
    readers.add(reader)
    readSoon()
    return () => void readers.delete(reader)
  }, [subject])
  return value
}

const unlessSame = <Value>(before: Value, now: Value): Value =>
  Array.isArray(before) && Array.isArray(now) && shallowEqualLists(before, now) ? before : now

const results = lazyModule(() => import('./searchResults'))

export type SearchRail = { listsPeople: boolean; styling: RailDescriptor }

/** The results of each drawn rail. */
const shown = new Set<readonly object[]>()
export const countResults = (): number => [...shown].flat().length

/** What a rail of search results shows; nothing for any other rail. */
export function useSearch(rail: SearchRail): readonly object[] | undefined {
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
