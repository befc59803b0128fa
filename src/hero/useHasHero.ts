import { useCallback, useState } from 'react'
import type { ElementEntries, ElementEntry } from '../schemas/descriptor/elements'

/** Whether a list of rails has a hero to show. One that reports that it is empty leaves its place to the rails. */
export function useHasHero(hero: ElementEntries) {
  const [empty, setEmpty] = useState<ElementEntry[]>([])
  const onEmptyHero = useCallback(
    (entry: ElementEntry) => setEmpty(before => (before.includes(entry) ? before : [...before, entry])),
    [],
  )
  return { hasHero: hero.some(entry => entry && !empty.includes(entry)), onEmptyHero }
}
