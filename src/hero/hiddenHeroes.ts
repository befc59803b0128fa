// The heroes that a page leaves out, because they had nothing to show or have failed.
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
 * Tracks the hidden heroes of a page, and shows one again once its list has items. The lists are checked after each
 * load of the catalogue, when the viewer returns to the page, and when a list has loaded late.
 * `checksOnLeave`: checks when the viewer leaves the page, not when a list has loaded late, so that the layout changes
 * unseen.
 */
export function useHiddenHeroes(checksOnLeave = false) {
  const [hiddenHeroes, setHiddenHeroes] = useState<readonly ElementEntry[]>([])
  const thrown = useRef(new Set<ElementEntry>())
  const hideHero = useCallback((entry: ElementEntry, hasThrown = false) => {
    if (hasThrown) thrown.current.add(entry)
    setHiddenHeroes(before => (before.includes(entry) ? before : [...before, entry]))
  }, [])
  // Loads the items before the hero is rendered: the layout must not change for a hero that is still empty.
  const recheck = useEffectEvent(async (includesThrown: boolean) => {
    for (const entry of hiddenHeroes.filter(entry => includesThrown || !thrown.current.has(entry))) {
      const items = await getHeroData(sanitizeHeroStyling(stylingOf(entry)))
      if (items.length > 0) setHiddenHeroes(before => before.filter(other => other !== entry))
    }
  })
  useEffect(() => (checksOnLeave ? undefined : onListsLoadedLate(() => void recheck(false))), [checksOnLeave])
  const loadedAt = useContentStore(state => state.dataLoadedTimestamp)
  const isCovered = useIsCovered()
  useEffect(() => {
    // Heroes that have thrown are retried when the viewer returns, or with `checksOnLeave` when the viewer leaves.
    if (!isCovered || checksOnLeave) void recheck(isCovered === checksOnLeave)
  }, [isCovered, checksOnLeave])
  // biome-ignore lint/correctness/useExhaustiveDependencies: each load of the catalogue may bring items
  useEffect(() => void recheck(true), [loadedAt])
  return { hiddenHeroes, hideHero }
}

function stylingOf(entry: ElementEntry) {
  const [key] = heroRegistry.resolve(entry) ?? []
  return entry?.[key as keyof typeof entry] as HeroDescriptor | undefined
}
