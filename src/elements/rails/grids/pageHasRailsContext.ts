import { createContext } from 'react'

/** Whether a grid is on a page that scrolls as a whole. Such a grid needs the height of a full row. */
export const PageHasRailsContext = createContext(false)
