// The heroes that a page goes on without: they had nothing to show, or have failed.
import { useCallback, useEffect, useEffectEvent, useRef, useState } from 'react'
import { heroRegistry } from '../app/registries'
import { useIsCovered } from '../app/routes/page'
import { useContentStore } from '../app/stores/contentStore'
import { onListsLoadedLate } from '../content/catalogue/listFile'
import type { ElementEntry } from '../schemas/descriptor/elements'
import type { HeroDescriptor } from '../schemas/descriptor/hero'
import { getHeroData } from './items/heroData'
import { sanitizeHeroStyling } from './items/heroStyling'

/**
 * Such a hero comes back when there is something for it: its list may only not have come. That is asked when the viewer
 * returns to the page, when late lists have come, and when the catalogue has been loaded anew.
 * `asksWhenLeft`: the page is laid out anew for it, which is best done while nobody sees it. For one that has thrown, and
 * may do so again, it is done only then.
 */
export function useLeftOutHeroes(asksWhenLeft = false) {
  const [leftOut, setLeftOut] = useState<readonly ElementEntry[]>([])
  const thrown = useRef(new Set<ElementEntry>())
  const leaveOut = useCallback((entry: ElementEntry, hasThrown = false) => {
    if (hasThrown) thrown.current.add(entry)
    setLeftOut(before => (before.includes(entry) ? before : [...before, entry]))
  }, [])
  // Asked before it is drawn: a page must not be laid out anew for a hero that is still empty.
  const askAgain = useEffectEvent(async (mayThrow: boolean) => {
    for (const entry of leftOut.filter(entry => mayThrow || !thrown.current.has(entry))) {
      const items = await getHeroData(sanitizeHeroStyling(stylingOf(entry)))
      if (items.length > 0) setLeftOut(before => before.filter(other => other !== entry))
    }
  })
  useEffect(() => (asksWhenLeft ? undefined : onListsLoadedLate(() => void askAgain(false))), [asksWhenLeft])
  const loadedAt = useContentStore(state => state.dataLoadedTimestamp)
  const isCovered = useIsCovered()
  useEffect(() => {
    if (!isCovered || asksWhenLeft) void askAgain(isCovered === asksWhenLeft)
  }, [isCovered, asksWhenLeft])
  // biome-ignore lint/correctness/useExhaustiveDependencies: each load of the catalogue asks again
  useEffect(() => void askAgain(true), [loadedAt])
  return { leftOut, leaveOut }
}

function stylingOf(entry: ElementEntry) {
  const [key] = heroRegistry.resolve(entry) ?? []
  return entry?.[key as keyof typeof entry] as HeroDescriptor | undefined
}
