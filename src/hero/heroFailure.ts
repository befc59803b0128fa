// A hero that fails gives its room and the first focus to the rails: the screen goes on as if it had none.
import { createContext, useCallback, useMemo, useState } from 'react'
import type { ScreenDescriptor } from '../schemas/descriptor'
import type { ElementEntry } from '../schemas/descriptor/elements'

/** Told by the hero that has failed. */
export const HeroFailureContext = createContext<(entry: ElementEntry) => void>(() => {})

export function useWithoutFailedHeroes(described: ScreenDescriptor | undefined) {
  const [failed, setFailed] = useState<ElementEntry[]>([])
  const onHeroFailure = useCallback((entry: ElementEntry) => setFailed(before => [...before, entry]), [])
  const screen = useMemo(
    () =>
      described && failed.length > 0
        ? { ...described, hero: described.hero?.filter(entry => !failed.includes(entry)) }
        : described,
    [described, failed],
  )
  return { screen, onHeroFailure }
}
