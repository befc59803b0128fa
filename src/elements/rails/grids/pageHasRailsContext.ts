import { createContext } from 'react'

/** Whether a grid is on a page that scrolls as a whole. */
export const PageHasRailsContext = createContext(false)
