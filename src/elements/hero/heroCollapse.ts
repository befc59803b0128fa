// Connects a collapsible hero with the content below it: the state of the hero, and the scroll position of the content.
import { createContext, useContext, useEffect, useMemo, useState } from 'react'

export type SnapState = 'expanded' | 'collapsed'
export type InnerScrollControl = { scrollToOffset: (offset: number, animated?: boolean) => void }

/** The scroll position of the content, which one of its lists reports. */
export function createInnerScroll() {
  let owner: object | undefined
  const inner = {
    top: 0,
    control: null as InnerScrollControl | null,
    isOwner: (token: object) => owner === token,
    claimScrollOwner(token: object): boolean {
      owner ??= token
      return owner === token
    },
    releaseScrollOwner(): void {
      owner = undefined
      inner.top = 0
      inner.control = null
    },
  }
  return inner
}

export type HeroCollapse = {
  /** Missing on televisions, where a change must not re-render the content. */
  snapState?: SnapState
  requestExpandHero: () => void
  innerScroll: ReturnType<typeof createInnerScroll>
}

const HeroCollapseContext = createContext<HeroCollapse | null>(null)
export const HeroCollapseProvider = HeroCollapseContext.Provider

export const useHeroCollapse = () => useContext(HeroCollapseContext)

/** Connects a list with the collapsible hero above it, if there is one. */
export function useInnerScrollOwner() {
  const { innerScroll, snapState, requestExpandHero } = useHeroCollapse() ?? {}
  const [token] = useState({})
  useEffect(() => {
    if (innerScroll?.claimScrollOwner(token)) return innerScroll.releaseScrollOwner
  }, [innerScroll, token])
  const callbacks = useMemo(
    () => ({
      onScroll(y: number): void {
        if (innerScroll?.isOwner(token)) innerScroll.top = y
      },
      registerScrollable(control: InnerScrollControl | null): void {
        if (innerScroll?.isOwner(token)) innerScroll.control = control
      },
    }),
    [innerScroll, token],
  )
  return { ...callbacks, snapState, requestExpandHero }
}

/** The targets of Up from the content below a hero. */
export const HERO_FOCUS_KEYS = [
  'swiper-pagination',
  'carousel-paging',
  'slider-hero',
  'hero-focus-group',
  'carousel-hero',
] as const

const TopClearanceContext = createContext(false)
export const TopClearanceOwnedAboveProvider = TopClearanceContext.Provider

/** Whether a parent already leaves space for the top menu. */
export const useTopClearanceOwnedAbove = () => useContext(TopClearanceContext)
