// What a collapsible hero and the content below it tell each other.
import { createContext, useContext } from 'react'

export type HeroCollapse = { notifyContentFocused: () => void; notifyHeroFocused: () => void }

const HeroCollapseContext = createContext<HeroCollapse | null>(null)
export const HeroCollapseProvider = HeroCollapseContext.Provider

/** Nothing outside of a collapsible hero. */
export const useHeroCollapse = () => useContext(HeroCollapseContext)

const TopClearanceContext = createContext(false)

/** Whether an element above keeps clear of the top menu already. */
export const TopClearanceOwnedAboveProvider = TopClearanceContext.Provider
export const useTopClearanceOwnedAbove = () => useContext(TopClearanceContext)
