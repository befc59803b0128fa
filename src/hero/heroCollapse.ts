// What the content of a page knows of the layout above it.
import { createContext, useContext } from 'react'

const HeroCollapseContext = createContext<'expanded' | 'collapsed' | null>(null)
export const HeroCollapseProvider = HeroCollapseContext.Provider

/** Nothing outside of a collapsible hero. */
export const useHeroCollapse = () => useContext(HeroCollapseContext)

const TopClearanceContext = createContext(false)
export const TopClearanceOwnedAboveProvider = TopClearanceContext.Provider

/** Whether an element above keeps clear of the top menu already. */
export const useTopClearanceOwnedAbove = () => useContext(TopClearanceContext)
