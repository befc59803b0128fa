// Hides the heroes of a page that are empty or have failed.
import { type RefObject, useCallback, useEffect, useEffectEvent, useRef, useState } from 'react'
import { isTV } from '../../base/app/device/platform'
import { heroRegistry } from '../../base/app/registries'
import { useIsCovered } from '../../base/app/routes/page'
import { useContentStore } from '../../base/app/stores/contentStore'
import { rectOnPage } from '../../base/host/window/pageRotation'
import type { HeroEntry } from '../../base/schemas/descriptor/elements'
import type { HeroDescriptor } from '../../base/schemas/descriptor/hero'
import { getCurrentTarget } from '../../kit/focus/focus'
import { keepInPlace } from '../../kit/focus/scrolling/keepInPlace'
import { onListsLoadedLate } from '../../services/content/catalogue/listFile'
import { useLateGuide } from '../../services/content/guide/epgBundles'
import { getHeroData } from './items/heroData'
import { sanitizeHeroStyling } from './items/heroStyling'

/**
 * Tracks the hidden heroes of a page, and shows those again that turn out to have items. `isScrolled`: whether the
 * viewer had scrolled the page when its last hero was hidden. Always false on a television.
 */
export function useHiddenHeroes(rails?: RefObject<HTMLElement | null>) {
  const [hiddenHeroes, setHiddenHeroes] = useState<readonly HeroEntry[]>([])
  const thrown = useRef(new Set<HeroEntry>())
  const [isScrolled, setScrolled] = useState(false)
  const hideHero = useCallback(
    (entry: HeroEntry, hasThrown = false) => {
      if (hasThrown) thrown.current.add(entry)
      const rail = isTV() ? undefined : visibleRail(rails?.current)
      const isScrolled = Boolean(rail?.closest('.scrolls-y')?.scrollTop)
      const hide = () => {
        setScrolled(isScrolled)
        setHiddenHeroes(before => (before.includes(entry) ? before : [...before, entry]))
      }
      // Heroes call this function in an effect, where React can't render synchronously.
      if (isScrolled) queueMicrotask(() => keepInPlace(rail, hide))
      else hide()
    },
    [rails],
  )
  // Loads the items before the hero is rendered: the layout must not change for a hero that is still empty.
  const recheck = useEffectEvent(async (includesThrown: boolean) => {
    for (const entry of hiddenHeroes.filter(entry => includesThrown || !thrown.current.has(entry))) {
      const items = await getHeroData(sanitizeHeroStyling(stylingOf(entry)))
      const show = () => setHiddenHeroes(before => before.filter(other => other !== entry))
      if (items.length > 0) keepInPlace(visibleRail(rails?.current), show)
    }
  })
  useEffect(() => onListsLoadedLate(() => void recheck(false)), [])
  const loadedAt = useContentStore(state => state.dataLoadedTimestamp)
  const guide = useLateGuide()
  const isCovered = useIsCovered()
  // biome-ignore lint/correctness/useExhaustiveDependencies: each load of the catalogue or the guide may bring items
  useEffect(() => {
    if (!isCovered) void recheck(true)
  }, [isCovered, loadedAt, guide])
  return { hiddenHeroes, hideHero, isScrolled }
}

/** The rail to keep in place. On a television, the list of rails itself does that for the focused rail. */
function visibleRail(rails: HTMLElement | null | undefined): HTMLElement | undefined {
  if (!rails || (isTV() && rails.contains(getCurrentTarget()?.element ?? null))) return undefined
  return [...rails.querySelectorAll<HTMLElement>('[data-rail]')].find(
    rail => rectOnPage(rail.getBoundingClientRect()).bottom > 0,
  )
}

function stylingOf(entry: HeroEntry) {
  const [key] = heroRegistry.resolve(entry) ?? []
  return entry?.[key as keyof typeof entry] as HeroDescriptor | undefined
}
