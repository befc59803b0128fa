// What the parts inside a collapsible hero know of that layout, and what they tell it.
import { createContext, useContext, useEffect, useMemo, useState } from 'react'

export type SnapState = 'expanded' | 'collapsed'
export type InnerScrollControl = { scrollToOffset: (offset: number, animated?: boolean) => void }

/** Of the lists in the content, the first that asks speaks for its scroll position. */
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
  /** Not on a television, where a snap redraws nothing inside. */
  snapState?: SnapState
  requestExpandHero: () => void
  innerScroll: ReturnType<typeof createInnerScroll>
}

const HeroCollapseContext = createContext<HeroCollapse | null>(null)
export const HeroCollapseProvider = HeroCollapseContext.Provider

/** Nothing outside of a collapsible hero. */
export const useHeroCollapse = () => useContext(HeroCollapseContext)

/** For a list that scrolls below a collapsible hero. Outside of one, and in a second list, the reports do nothing. */
export function useInnerScrollOwner() {
  const { innerScroll, snapState, requestExpandHero } = useHeroCollapse() ?? {}
  const [token] = useState({})
  useEffect(() => {
    if (innerScroll?.claimScrollOwner(token)) return innerScroll.releaseScrollOwner
  }, [innerScroll, token])
  const reports = useMemo(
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
  return { ...reports, snapState, requestExpandHero }
}

/** Where Up leads from what stands below a hero: every kind has a key of its own. */
export const HERO_FOCUS_KEYS = [
  'swiper-pagination',
  'carousel-paging',
  'slider-hero',
  'hero-focus-group',
  'carousel-hero',
] as const

const TopClearanceContext = createContext(false)
export const TopClearanceOwnedAboveProvider = TopClearanceContext.Provider

/** Whether an element above keeps clear of the top menu already. */
export const useTopClearanceOwnedAbove = () => useContext(TopClearanceContext)
